using System.Security.Cryptography;
using System.Text.Json.Nodes;

namespace ContentBuilder.Building;

/// <summary>
/// The key pair that proves who built the game logic. A release brings its own private key as module.pem; without one the
/// folder gets a pair that only this machine's builds know.
/// </summary>
public sealed class SigningKey : IDisposable
{
    private const string SettingName = "ModuleKey";

    private readonly ECDsa key;

    public SigningKey(string folder)
    {
        string file = Path.Combine(folder, "module.pem");
        if (!File.Exists(file))
            Create(file);
        key = ECDsa.Create();
        key.ImportFromPem(File.ReadAllText(file));
    }

    /// <summary>What the launcher checks signatures with, in Base64.</summary>
    public string PublicKey => Convert.ToBase64String(key.ExportSubjectPublicKeyInfo());

    public byte[] Sign(byte[] module)
    {
        lock (key)
            return key.SignData(module, HashAlgorithmName.SHA256);
    }

    /// <summary>Puts the public key into the program's settings file and leaves the other settings alone.</summary>
    public void WriteTo(string settingsFile)
    {
        var settings = File.Exists(settingsFile) ? JsonNode.Parse(File.ReadAllText(settingsFile))!.AsObject() : [];
        if ((string?)settings[SettingName] == PublicKey)
            return;
        settings[SettingName] = PublicKey;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(settingsFile))!);
        File.WriteAllText(settingsFile, settings.ToJsonString(new() { WriteIndented = true }));
    }

    public void Dispose() => key.Dispose();

    private static void Create(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var fresh = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        Engine.SafeFile.WriteAllBytes(file, System.Text.Encoding.ASCII.GetBytes(fresh.ExportPkcs8PrivateKeyPem()), ownerOnly: true);
    }
}
