using System.Globalization;
using System.Runtime.InteropServices;
using Drovlet;
using Shared.Utility;

namespace Ostra.Data;

/// <summary>Every byte is combined with one key byte, on the way out as on the way in.</summary>
public sealed class BundleByteScrambler : IByteTransform
{
    static readonly byte Key = byte.Parse(Deployment.Get("bundle.scramble"), CultureInfo.InvariantCulture);

    public void Encode(Span<byte> buffer, int start, int end, long streamPosition) => Scramble(buffer, start, end);
    public void Decode(Span<byte> buffer, int start, int end, long streamPosition) => Scramble(buffer, start, end);

    static void Scramble(Span<byte> buffer, int start, int end)
    {
        if (start >= end) return;
        var bytes = buffer[start..end];
        // Eight at a time: these are megabytes.
        var words = MemoryMarshal.Cast<byte, ulong>(bytes);
        var keys = Key * 0x0101010101010101UL;
        foreach (ref var word in words) word ^= keys;
        foreach (ref var rest in bytes[(words.Length * sizeof(ulong))..]) rest ^= Key;
    }
}
