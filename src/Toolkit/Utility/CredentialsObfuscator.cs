namespace Shared.Utility;

/// <summary>Obfuscates credentials, so that they can't be read in passing. This is not encryption.</summary>
public static class CredentialsObfuscator
{
    /// <summary>Scrambles data. Called again with the same arguments, it restores the original.</summary>
    /// <param name="blockSize">If the data is shorter, the result is empty.</param>
    /// <param name="noiseIndexes">The positions of bytes that are also XORed with the noise. Those outside the data are ignored.</param>
    public static byte[] DoObfuscate(byte[] data, int blockSize, IEnumerable<int> noiseIndexes, byte noise, byte foundationKey)
    {
        if (data.Length < blockSize)
        {
            Log.Error("invalid blockSize, must data.length or lass");
            return [];
        }
        var result = data.ToArray();
        foreach (var index in noiseIndexes)
            if ((uint)index < (uint)result.Length) result[index] ^= noise;
        foreach (ref var value in result.AsSpan()) value ^= foundationKey;
        return result;
    }
}
