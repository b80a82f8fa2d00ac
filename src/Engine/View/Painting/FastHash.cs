namespace Engine;

/// <summary>A hash of numbers that is fast enough for every draw command in every frame.</summary>
static class FastHash
{
    public static ulong Combine(ulong hash, ulong value) => ulong.RotateLeft((hash ^ value) * 0x9E3779B97F4A7C15, 29);

    public static ulong Combine(ulong hash, float a, float b) =>
        Combine(hash, (ulong)BitConverter.SingleToUInt32Bits(a) << 32 | BitConverter.SingleToUInt32Bits(b));
}
