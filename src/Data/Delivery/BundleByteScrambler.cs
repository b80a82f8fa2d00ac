using System.Globalization;
using System.Runtime.InteropServices;
using Drovlet;
using Shared.Utility;

namespace Ostra.Data;

/// <summary>XORs every byte with the same key byte, which both encodes and decodes.</summary>
public sealed class BundleByteScrambler : IByteTransform
{
    static readonly byte ScrambleKey = byte.Parse(Deployment.Get("bundle.scramble"), CultureInfo.InvariantCulture);

    public void Encode(Span<byte> buffer, int start, int end, long streamPosition) => Scramble(buffer, start, end);
    public void Decode(Span<byte> buffer, int start, int end, long streamPosition) => Scramble(buffer, start, end);

    static void Scramble(Span<byte> buffer, int start, int end)
    {
        if (start >= end) return;
        var bytes = buffer[start..end];
        // Eight bytes at a time, as bundles have megabytes.
        var words = MemoryMarshal.Cast<byte, ulong>(bytes);
        var keys = ScrambleKey * 0x0101010101010101UL;
        foreach (ref var word in words) word ^= keys;
        foreach (ref var rest in bytes[(words.Length * sizeof(ulong))..]) rest ^= ScrambleKey;
    }
}
