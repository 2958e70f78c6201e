using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Engine;

/// <summary>Keeps a few secrets of the player, such as the remembered password, away from the settings and the log.</summary>
public interface IProtectedStore
{
    /// <summary>The secret under the key, or null when there is none or it can't be read.</summary>
    string? Get(string key);

    void Set(string key, string secret);

    void Delete(string key);
}

/// <summary>
/// Secrets in a file that only its owner can read, encrypted with a key in another such file. For machines without a keyring:
/// a copied or backed-up settings folder alone gives nothing away.
/// </summary>
public sealed class ProtectedFileStore(string path, string keyPath) : IProtectedStore
{
    private const int NonceLength = 12;
    private const int TagLength = 16;

    public string? Get(string key) => Read().GetValueOrDefault(key);

    public void Set(string key, string secret)
    {
        var secrets = Read();
        secrets[key] = secret;
        Write(secrets);
    }

    public void Delete(string key)
    {
        var secrets = Read();
        if (secrets.Remove(key))
            Write(secrets);
    }

    private Dictionary<string, string> Read()
    {
        try
        {
            if (!File.Exists(path) || !File.Exists(keyPath))
                return [];
            byte[] sealedBytes = File.ReadAllBytes(path);
            if (sealedBytes.Length < NonceLength + TagLength)
                return [];
            byte[] plain = new byte[sealedBytes.Length - NonceLength - TagLength];
            using var cipher = new AesGcm(File.ReadAllBytes(keyPath), TagLength);
            cipher.Decrypt(
                sealedBytes.AsSpan(0, NonceLength),
                sealedBytes.AsSpan(NonceLength + TagLength),
                sealedBytes.AsSpan(NonceLength, TagLength),
                plain);
            return JsonSerializer.Deserialize<Dictionary<string, string>>(plain) ?? [];
        }
        catch (Exception error) when (error is CryptographicException or ArgumentException or JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The protected store {path} could not be read; the player signs in again: {error.GetType().Name}");
            return [];
        }
    }

    private void Write(Dictionary<string, string> secrets)
    {
        try
        {
            byte[] plain = Encoding.UTF8.GetBytes(JsonSerializer.Serialize(secrets));
            byte[] sealedBytes = new byte[NonceLength + TagLength + plain.Length];
            RandomNumberGenerator.Fill(sealedBytes.AsSpan(0, NonceLength));
            using var cipher = new AesGcm(GetOrMakeKey(), TagLength);
            cipher.Encrypt(
                sealedBytes.AsSpan(0, NonceLength),
                plain,
                sealedBytes.AsSpan(NonceLength + TagLength),
                sealedBytes.AsSpan(NonceLength, TagLength));
            SafeFile.WriteAllBytes(path, sealedBytes, ownerOnly: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The protected store {path} could not be written: {error.Message}");
        }
    }

    private byte[] GetOrMakeKey()
    {
        if (File.Exists(keyPath) && File.ReadAllBytes(keyPath) is { Length: 32 } old)
            return old;
        byte[] key = RandomNumberGenerator.GetBytes(32);
        SafeFile.WriteAllBytes(keyPath, key, ownerOnly: true);
        return key;
    }
}

/// <summary>Secrets that last as long as the program.</summary>
public sealed class ProtectedMemoryStore : IProtectedStore
{
    private readonly Dictionary<string, string> secrets = [];

    public string? Get(string key) => secrets.GetValueOrDefault(key);

    public void Set(string key, string secret) => secrets[key] = secret;

    public void Delete(string key) => secrets.Remove(key);
}
