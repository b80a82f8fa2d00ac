using System.IO.Compression;
using System.IO.Hashing;

namespace Ostra.Data;

public static class ArchiveUnpacker
{
    /// <summary>Many times what a category has. A small archive can unpack to more than the machine holds.</summary>
    public const int Largest = 64 << 20;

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
        return Crc32.HashToUInt32(file) == zip.Entries[0].Crc32 ? file : throw new InvalidDataException("the archive is damaged");
    }
}
