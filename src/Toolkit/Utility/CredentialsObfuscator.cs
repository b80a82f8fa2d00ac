namespace Shared.Utility;

/// <summary>Keeps credentials from standing in the clear where somebody could read them in passing. It is no encryption.</summary>
public static class CredentialsObfuscator
{
    /// <summary>Scrambles, and with the same arguments unscrambles.</summary>
    /// <param name="blockSize">Data shorter than this is refused with an empty answer.</param>
    /// <param name="noiseIndexes">Bytes that are turned with the noise too; those outside the data don't matter.</param>
    public static byte[] DoObfuscate(byte[] data, int blockSize, IEnumerable<int> noiseIndexes, byte noise, byte foundationKey)
    {
        if (data.Length < blockSize)
        {
            Log.Error("invalid blockSize, must data.length or lass");
            return [];
        }
        var turned = data.ToArray();
        foreach (var index in noiseIndexes)
            if ((uint)index < (uint)turned.Length) turned[index] ^= noise;
        foreach (ref var unit in turned.AsSpan()) unit ^= foundationKey;
        return turned;
    }
}
