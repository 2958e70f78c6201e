using System.Text.Json.Nodes;
using GameFramework.Kestrav;

namespace ContentBuilder.Building;

/// <summary>"pack": makes the update that leads players from one build of the game to the next.</summary>
internal static class PackCommand
{
    public const string Usage = """
        pack OLD NEW VERSION [--output FOLDER] [--other-server]             makes the update VERSION.zip from two folders with the built game
        """;

    public static int Run(CommandLine options)
    {
        if (options.Words is not [var old, var next, var version] || !ResourceVersion.IsVersion(version))
            throw new ArgumentException("Use: " + Usage.Trim());
        using var key = new SigningKey(options.Text("keys") ?? Path.Combine(options.Root, "keys"));
        CheckKey(old, key);
        CheckKey(next, key);
        string before = FindBundles(old), after = FindBundles(next);
        string[] changed = [.. PackList.GetNames(after).Where(name => !IsSame(Path.Combine(before, name), Path.Combine(after, name)))];
        if (changed.Length == 0)
            throw new ArgumentException("Both builds have the same content: there is nothing to pack");

        CheckGameLogic(old, after);
        if (!options.Has("other-server"))
            CheckServer(old, next);
        string pack = Path.Combine(Directory.CreateDirectory(options.Text("output") ?? ".").FullName, version + ".zip");
        Write(before, after, changed, version, key, pack);
        Console.WriteLine($"{pack}: {changed.Length} files, {new FileInfo(pack).Length / 1024.0 / 1024:0.0} MB");
        return 0;
    }

    private static void Write(string before, string bundles, string[] changed, string version, SigningKey key, string pack)
    {
        var folder = Directory.CreateTempSubdirectory("kestrav-pack-");
        try
        {
            foreach (string name in changed)
            {
                string target = Path.Combine(folder.FullName, name);
                Directory.CreateDirectory(Path.GetDirectoryName(target)!);
                File.Copy(Path.Combine(bundles, name), target);
            }
            PackList.Write(folder.FullName, bundles, version, key.Sign);
            // Its name shows only on a whole pack: a running server offers what lies in its folder.
            string fresh = pack + ".new";
            if (!ZipHelper.Zip(Directory.GetFileSystemEntries(folder.FullName), fresh, pZipLevel: 9))
                throw new ArgumentException($"{pack} can't be written");
            PackList.WriteBuilds(fresh, PackList.GetBuild(before), PackList.GetBuild(bundles));
            File.Move(fresh, pack, overwrite: true);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <summary>Programs run only what is signed for the key that they were built with.</summary>
    private static void CheckKey(string build, SigningKey key)
    {
        string settings = Path.Combine(build, "Kestrav.json");
        if (File.Exists(settings) && (string?)JsonNode.Parse(File.ReadAllText(settings))?["ModuleKey"] != key.PublicKey)
            throw new ArgumentException($"{build} was built with another key than keys/module.pem: its players couldn't use the pack");
    }

    /// <summary>A pack brings no new program, so its game logic must do with the one that players have.</summary>
    private static void CheckGameLogic(string old, string bundles)
    {
        if (!File.Exists(Path.Combine(old, "GameFramework.dll")))
        {
            Console.WriteLine($"{old} holds no program, so nobody knows whether it can run the new game logic");
            return;
        }
        string[] missing = [.. ProgramFit.FindMissing(ProgramFit.ReadGameLogic(bundles), old)];
        if (missing.Length > 0)
            throw new ArgumentException($"The new game logic needs a newer program than {old}, which no pack can bring (docs/updates.md):\n{string.Join('\n', missing.Take(5))}");
    }

    /// <summary>
    /// The game's own server is part of the program: it would go on by the old numbers. Who publishes for players of another
    /// server, which is renewed by itself, says so.
    /// </summary>
    private static void CheckServer(string old, string next)
    {
        string before = Path.Combine(old, "server", "Tables"), after = Path.Combine(next, "server", "Tables");
        if (!Directory.Exists(before) || !Directory.Exists(after))
            return;
        string? changed = Directory.GetFiles(after, "*.txt").Select(static table => Path.GetFileName(table)).Order()
            .FirstOrDefault(name => !IsSame(Path.Combine(before, name), Path.Combine(after, name)));
        if (changed is not null)
            throw new ArgumentException($"The server beside {old} would play by the old {changed}, and no pack can renew it (docs/updates.md). For players of another server add --other-server");
    }

    private static string FindBundles(string build) =>
        Array.Find([Path.Combine(build, "AssetBundles"), build], static folder => File.Exists(Path.Combine(folder, BundleCopy.RecordFile)))
        ?? throw new ArgumentException($"{build} holds no built game");

    private static bool IsSame(string old, string next) => File.Exists(old) && File.ReadAllBytes(old).AsSpan().SequenceEqual(File.ReadAllBytes(next));
}
