using System.Security.Cryptography;

namespace GameFramework.Kestrav;

/// <summary>
/// Code from a bundle runs only when whoever built the game signed it: bundles can come from the network. The private key
/// stays with the builder; the launcher knows the public one.
/// </summary>
public static class ModuleSignature
{
    public static byte[] Sign(byte[] module, ECDsa privateKey) => privateKey.SignData(module, HashAlgorithmName.SHA256);

    /// <summary>Whether the signature belongs to these bytes and that key (a public key in Base64).</summary>
    public static bool Verify(byte[] module, byte[] signature, string publicKey)
    {
        try
        {
            using var key = ECDsa.Create();
            key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(publicKey), out _);
            return key.VerifyData(module, signature, HashAlgorithmName.SHA256);
        }
        catch (Exception error) when (error is CryptographicException or FormatException)
        {
            Log.Error($"The game logic's signature can't be checked: {error.Message}");
            return false;
        }
    }
}
