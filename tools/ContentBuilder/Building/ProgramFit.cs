using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Runtime.Loader;
using Engine;
using GameFramework.Kestrav;

namespace ContentBuilder.Building;

/// <summary>Tells whether a program that players have can run other game logic than its own.</summary>
public static class ProgramFit
{
    private const BindingFlags Everything = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>The game logic in a folder of bundles that aren't scrambled, or are with the usual key.</summary>
    public static byte[] ReadGameLogic(string bundles)
    {
        byte[] bytes = File.ReadAllBytes(Path.Combine(bundles, "hotfix"));
        var record = System.Text.Json.JsonSerializer.Deserialize<AssetBundleVersionInfo>(File.ReadAllText(Path.Combine(bundles, BundleCopy.RecordFile)))!;
        if (record.IsEncrypt)
            EXTool.Encypt(ref bytes);
        return BundleFormat.Read(bytes).Entries.First(static entry => entry.Name == "HotFix.dll.bytes").Data.ToArray();
    }

    /// <summary>What the game logic uses and the program in the folder doesn't have: types, methods and fields, each in a sentence.</summary>
    public static IEnumerable<string> FindMissing(byte[] gameLogic, string program)
    {
        using var file = new PEReader(new MemoryStream(gameLogic));
        var names = file.GetMetadataReader();
        var module = new Program(program).LoadFromStream(new MemoryStream(gameLogic)).ManifestModule;
        return names.TypeReferences.Select(type => Try(() => module.ResolveType(MetadataTokens.GetToken(type))))
            .Concat(names.MemberReferences.Select(member => Try(() => Resolve(module, names, member)))).OfType<string>().Distinct().ToArray();
    }

    private static void Resolve(Module module, MetadataReader names, MemberReferenceHandle handle)
    {
        var member = names.GetMemberReference(handle);
        if (member.Parent.Kind == HandleKind.TypeReference)
            ResolveMember(module, MetadataTokens.GetToken(handle), MetadataTokens.GetToken(member.Parent), names.GetString(member.Name));
        if (member.Parent.Kind != HandleKind.TypeSpecification)
            return;

        // A member of a generic type, such as List<int>.Add, is looked for by its name alone.
        var type = names.GetBlobReader(names.GetTypeSpecification((TypeSpecificationHandle)member.Parent).Signature);
        if (type.ReadSignatureTypeCode() != SignatureTypeCode.GenericTypeInstance)
            return;
        type.ReadByte();
        var generic = module.ResolveType(MetadataTokens.GetToken(type.ReadTypeHandle()));
        string name = names.GetString(member.Name);
        if (generic.GetMember(name, Everything).Length == 0)
            throw new MissingMemberException(generic.FullName, name);
    }

    private static void ResolveMember(Module module, int member, int type, string name)
    {
        try
        {
            module.ResolveMember(member);
        }
        catch (ArgumentException)
        {
            // So the runtime says that a field isn't there.
            throw new MissingFieldException(module.ResolveType(type).FullName, name);
        }
    }

    private static string? Try(Action resolve)
    {
        try
        {
            resolve();
            return null;
        }
        catch (Exception error) when (error is MissingMemberException or TypeLoadException or FileNotFoundException)
        {
            return error.Message;
        }
    }

    /// <summary>The program's own libraries, apart from those that run here.</summary>
    private sealed class Program(string folder) : AssemblyLoadContext(isCollectible: true)
    {
        protected override Assembly? Load(AssemblyName name)
        {
            string path = Path.GetFullPath(Path.Combine(folder, name.Name + ".dll"));
            // Not from its path: Windows would let nobody delete it for as long as it is loaded.
            return File.Exists(path) ? LoadFromStream(new MemoryStream(File.ReadAllBytes(path))) : null;
        }
    }
}
