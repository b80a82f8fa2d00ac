using System.IO.Compression;
using System.IO.Hashing;

namespace Ostra.Data;

public static class ArchiveUnpacker
{
    /// <summary>
    /// The largest accepted file in bytes, many times the size of any category. Without a limit, a small archive could unpack to more than fits in memory.
    /// </summary>
    public const int MaxFileBytes = 64 << 20;

    /// <summary>Returns the first file of an archive.</summary>
    /// <exception cref="InvalidDataException">The file is too large or damaged.</exception>
    public static byte[] Unpack(byte[] archive)
    {
        using var zip = new ZipArchive(new MemoryStream(archive), ZipArchiveMode.Read);
        if (zip.Entries.Count == 0) throw new InvalidOperationException("zip is not has entry.");
        if (zip.Entries[0].Length > MaxFileBytes) throw new InvalidDataException("the archive is too large");
        var file = GC.AllocateUninitializedArray<byte>((int)zip.Entries[0].Length);
        using var content = zip.Entries[0].Open();
        content.ReadExactly(file);
        // ZipArchive doesn't compare the checksums. Data that was damaged on the disk might still be readable, but with wrong prices, for example.
        return Crc32.HashToUInt32(file) == zip.Entries[0].Crc32 ? file : throw new InvalidDataException("the archive is damaged");
    }
}
