using System.Globalization;
using System.Security.Cryptography;

namespace LocalServer.Login;

/// <summary>Turns passwords into salted hashes that say how they were made, so that later ones can be made harder.</summary>
public static class PasswordHash
{
    private const int SaltSize = 16;
    private const int HashSize = 32;

    /// <param name="rounds">How much work it is to try one password.</param>
    public static string Make(string password, int rounds)
    {
        byte[] salt = RandomNumberGenerator.GetBytes(SaltSize);
        return $"pbkdf2-sha512:{rounds}:{Convert.ToBase64String(salt)}:{Convert.ToBase64String(Derive(password, salt, rounds))}";
    }

    public static bool Fits(string password, string hash)
    {
        string[] parts = hash.Split(':');
        byte[] derived = Derive(password, Convert.FromBase64String(parts[2]), int.Parse(parts[1], CultureInfo.InvariantCulture));
        return CryptographicOperations.FixedTimeEquals(derived, Convert.FromBase64String(parts[3]));
    }

    private static byte[] Derive(string password, byte[] salt, int iterations) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, iterations, HashAlgorithmName.SHA512, HashSize);
}
