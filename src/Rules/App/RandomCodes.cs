using System.Security.Cryptography;

namespace Ostra;

public static class RandomCodes
{
    // Without letters and digits that look alike.
    const string Alphabet = "abcdefghkmnpqrstuvwxyzABCDEFGHJKLMNPQRSTUVWXYZ23456789";

    /// <summary>Returns a code that people can read out. It must be impossible to predict, as it gives access to data.</summary>
    public static string RandomCode(int length) => RandomNumberGenerator.GetString(Alphabet, Math.Max(0, length));

    public static string RandomIdentifier() => Guid.NewGuid().ToString();
}
