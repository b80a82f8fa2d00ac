using System.Buffers.Binary;

namespace Shared.ScreenShot;

/// <summary>Saves images that were made on the device as files: width, height and format, then the uncompressed pixels.</summary>
public static class LocalTexture
{
    public readonly record struct Header(int Width, int Height, int Format)
    {
        public const int Size = 12;
    }

    const int Argb32 = 5;

    public static Task Save(Texture source, string path, CancellationToken token = default)
    {
        var data = new byte[Header.Size + source.Width * source.Height * 4];
        BinaryPrimitives.WriteInt32LittleEndian(data, source.Width);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(4), source.Height);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(8), Argb32);
        source.CopyPixels(data.AsSpan(Header.Size));
        return Files.WriteAsync(path, data, token);
    }

    /// <summary>Returns null if the file is missing or isn't an image.</summary>
    public static async Task<Texture?> Load(string path, CancellationToken token = default)
    {
        if (!Files.Exists(path)) return null;
        byte[]? data;
        try
        {
            data = await Files.ReadAsync(path, token);
        }
        catch (IOException)
        {
            Log.Error("Read Failed");
            return null;
        }
        if (data is null or { Length: 0 })
        {
            Log.Error("File Size is 0");
            return null;
        }
        if (Read(data) is not { } header)
        {
            Log.Error($"no image in {path}");
            return null;
        }
        return await Task.Run(() => Texture.From(header.Width, header.Height, data.AsSpan(Header.Size)), token);
    }

    static Header? Read(ReadOnlySpan<byte> data)
    {
        if (data.Length < Header.Size) return null;
        var header = new Header(BinaryPrimitives.ReadInt32LittleEndian(data), BinaryPrimitives.ReadInt32LittleEndian(data[4..]),
            BinaryPrimitives.ReadInt32LittleEndian(data[8..]));
        if (header.Width <= 0 || header.Height <= 0) return null;
        var pixelBytes = (long)header.Width * header.Height * 4;
        return pixelBytes == data.Length - Header.Size ? header : null;
    }
}
