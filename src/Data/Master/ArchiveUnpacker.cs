using System.IO.Compression;

namespace Ostra.Data;

public static class ArchiveUnpacker
{
    const uint Polynomial = 0xedb88320;
    /// <summary>Many times what a category has. A small archive can unpack to more than the machine holds.</summary>
    public const int Largest = 64 << 20;

    static readonly uint[] Table = [.. Enumerable.Range(0, 256)
        .Select(value => Enumerable.Range(0, 8).Aggregate((uint)value, (sum, _) => sum >> 1 ^ (sum & 1) * Polynomial))];

    /// <summary>The archive's first file.</summary>
    /// <exception cref="InvalidDataException">It isn't what was packed.</exception>
    public static byte[] Unpack(byte[] archive)
    {
        using var zip = new ZipArchive(new MemoryStream(archive), ZipArchiveMode.Read);
        if (zip.Entries.Count == 0) throw new InvalidOperationException("zip is not has entry.");
        if (zip.Entries[0].Length > Largest) throw new InvalidDataException("the archive is too large");
        var file = GC.AllocateUninitializedArray<byte>((int)zip.Entries[0].Length);
        using var content = zip.Entries[0].Open();
        content.ReadExactly(file);
        // The library leaves it to us to compare them. What a tired disk has changed may still be readable, with other prices.
        return Checksum(file) == zip.Entries[0].Crc32 ? file : throw new InvalidDataException("the archive is damaged");
    }

    static uint Checksum(byte[] file)
    {
        var sum = uint.MaxValue;
        foreach (var value in file) sum = sum >> 8 ^ Table[(byte)(sum ^ value)];
        return ~sum;
    }
}
