/*
 * Copies an upload to its target, either unchanged or with the chunk framing stripped. CopyAsync
 * alternates between ReadLine for sizes and block reads for data on one buffered stream, so both
 * must consume exactly their share.
 */
using System.Globalization;
using System.Text;

namespace LocalBackend;

/// <summary>
/// Storage clients may split a body into signed chunks: a line with the size
/// in hexadecimal, the bytes, a line end, and so on until a chunk of size 0.
/// </summary>
static class ChunkedUpload
{
    public static async Task CopyAsync(Stream body, Stream target, bool isWrapped, long? declaredLength)
    {
        if (!isWrapped)
        {
            await body.CopyToAsync(target);
            return;
        }
        var source = new BufferedStream(body, 64 * 1024);
        var buffer = new byte[64 * 1024];
        while (true)
        {
            // Drops what follows a semicolon: "400;x=1" gives "400", which is 1024 bytes. At the
            // end of the stream the line is empty and refused below.
            var line = ReadLine(source).Split(';')[0];
            // Eight hex digits can set the sign bit: "FFFFFFFF" parses as -1.
            if (!int.TryParse(line, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var size) || size < 0)
                throw new StorageException(400, "IncompleteBody", "unreadable chunk");
            if (size == 0) break;
            while (size > 0)
            {
                var read = await source.ReadAsync(buffer.AsMemory(0, Math.Min(size, buffer.Length)));
                if (read == 0) throw new StorageException(400, "IncompleteBody", "the upload ended early");
                await target.WriteAsync(buffer.AsMemory(0, read));
                size -= read;
            }
            // Skips the line end after the data, which would otherwise be read as an empty size.
            ReadLine(source);
        }
        // Position equals the bytes written only if the target started at 0.
        if (declaredLength is { } length && target.Position != length)
            throw new StorageException(400, "IncompleteBody", "the upload has another size than it says");
    }

    static string ReadLine(Stream stream)
    {
        var line = new StringBuilder();
        for (var value = stream.ReadByte(); value >= 0 && value != '\n' && line.Length < 1_000; value = stream.ReadByte())
            line.Append((char)value);
        return line.ToString().TrimEnd('\r');
    }
}
