using System.Security.Cryptography;

namespace Ostra;

public static class RandomCodes
{
    // Without letters and digits that look alike.
    const string Alphabet = "abcdefghkmnpqrstuvwxyzABCDEFGHJKLMNPQRSTUVWXYZ23456789";

    /// <summary>
    /// For people to read out. Whoever knows the code gets what lies behind it, so nobody may be able to reckon the next one.
    /// </summary>
    public static string RandomCode(int length) => RandomNumberGenerator.GetString(Alphabet, Math.Max(0, length));

    public static string RandomIdentifier() => Guid.NewGuid().ToString();
}
