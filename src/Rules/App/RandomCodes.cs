namespace Ostra;

public static class RandomCodes
{
    // Without letters and digits that look alike.
    const string Alphabet = "abcdefghkmnpqrstuvwxyzABCDEFGHJKLMNPQRSTUVWXYZ23456789";

    /// <summary>For people to read out.</summary>
    public static string RandomCode(int length) => string.Concat(Enumerable.Range(0, Math.Max(0, length)).Select(_ => Alphabet[Dice.Shared.Range(0, Alphabet.Length)]));

    public static string RandomIdentifier() => Guid.NewGuid().ToString();
}
