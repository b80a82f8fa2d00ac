using System.IO.Compression;

namespace Ostra.Data;

public static class ArchiveUnpacker
{
    /// <summary>The archive's first file.</summary>
    public static byte[] Unpack(byte[] archive)
    {
        using var zip = new ZipArchive(new MemoryStream(archive), ZipArchiveMode.Read);
        if (zip.Entries.Count == 0) throw new InvalidOperationException("zip is not has entry.");
        var file = GC.AllocateUninitializedArray<byte>(checked((int)zip.Entries[0].Length));
        using var content = zip.Entries[0].Open();
        content.ReadExactly(file);
        return file;
    }
}
