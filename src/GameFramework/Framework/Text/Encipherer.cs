using System.Security.Cryptography;
using System.Text;

namespace GameFramework.Kestrav;

/// <summary>The key of <see cref="Encipherer"/>.</summary>
public sealed class EnciphererKey : Asset
{
    private const string Letters = "0123456789abcdefghijklmnopqrstuvwxyz";

    public string Key = "";
    public byte[] KeyVector = [];

    /// <summary>Appends 32 random letters and digits to the key.</summary>
    public void GeneraterKey()
    {
        Key += RandomNumberGenerator.GetString(Letters, 32);
        KeyVector = [];
    }
}

/// <summary>
/// AES for texts and bytes under a stored key. Equal blocks give equal cipher text and nothing proves who wrote it, so it only
/// keeps casual eyes out: secrets belong into the engine's protected store.
/// </summary>
public static class Encipherer
{
    /// <summary>The cipher text in Base64; null for an empty text.</summary>
    public static string? AesEncrypt(string? str, EnciphererKey key) =>
        string.IsNullOrEmpty(str) ? null : Convert.ToBase64String(AESEncrypt(Encoding.UTF8.GetBytes(str), key)!);

    public static string? AesDecrypt(string? str, EnciphererKey key) =>
        string.IsNullOrEmpty(str) ? null : Encoding.UTF8.GetString(AESDecrypt(Convert.FromBase64String(str), key)!);

    public static byte[]? AESEncrypt(byte[] array, EnciphererKey key) => Run(array, key, static (aes, data) => aes.EncryptEcb(data, PaddingMode.PKCS7));

    public static byte[]? AESDecrypt(byte[] array, EnciphererKey key) => Run(array, key, static (aes, data) => aes.DecryptEcb(data, PaddingMode.PKCS7));

    private static byte[]? Run(byte[] array, EnciphererKey key, Func<Aes, byte[], byte[]> work)
    {
        if (array.Length == 0)
            return null;
        using var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(key.Key);
        if (key.KeyVector.Length == 0)
            key.KeyVector = aes.IV;
        else
            aes.IV = key.KeyVector;
        return work(aes, array);
    }
}
