using System.Text;
using Microsoft.Win32.SafeHandles;

namespace Engine;

/// <summary>
/// Many assets in one file, each read on its own when it is wanted.
/// <code>
/// "FQPACK2\n"  int32 length of the index  index  bytes of the assets
/// index: int32 count, then for each asset, sorted by path: string path, int64 offset from the file's start, int32 length
/// </code>
/// Numbers are little-endian, strings UTF-8 with their length in front (as BinaryWriter has them). Several paths may share bytes.
/// </summary>
public sealed class Pack : IAssetSource, IDisposable
{
    static ReadOnlySpan<byte> Magic => "FQPACK2\n"u8;

    readonly SafeFileHandle _file;
    readonly Dictionary<string, (long Offset, int Length)> _index;
    readonly string[] _paths;

    public Pack(string file)
    {
        Name = Path.GetFileNameWithoutExtension(file);
        _file = File.OpenHandle(file);
        try
        {
            var head = ReadExactly(0, Magic.Length + 4);
            var indexLength = BitConverter.ToInt32(head, Magic.Length);
            if (!head.AsSpan(0, Magic.Length).SequenceEqual(Magic) || indexLength < 4 || indexLength > RandomAccess.GetLength(_file))
                throw new InvalidDataException($"{file} is no pack");
            using var index = new BinaryReader(new MemoryStream(ReadExactly(head.Length, indexLength)));
            var count = index.ReadInt32();
            _index = new Dictionary<string, (long, int)>(count, StringComparer.Ordinal);
            _paths = new string[count];
            for (var i = 0; i < count; i++)
            {
                _paths[i] = index.ReadString();
                _index[_paths[i]] = (index.ReadInt64(), index.ReadInt32());
            }
        }
        catch
        {
            _file.Dispose();
            throw;
        }
    }

    public string Name { get; }
    public IReadOnlyList<string> Paths => _paths;

    public byte[]? Read(string path) => _index.TryGetValue(path, out var place) ? ReadExactly(place.Offset, place.Length) : null;

    public bool Has(string path) => _index.ContainsKey(path);

    /// <summary>Returns the position of the asset's bytes in the file. Paths that share their bytes have the same one.</summary>
    public long OffsetOf(string path) => _index[path].Offset;

    public IEnumerable<string> Below(string folder) => Below(folder, _paths);

    /// <param name="paths">All paths, in ordinal order.</param>
    public static IEnumerable<string> Below(string folder, string[] paths)
    {
        var start = folder.TrimEnd('/') + "/";
        var first = Array.BinarySearch(paths, start, StringComparer.Ordinal);
        for (var i = first < 0 ? ~first : first; i < paths.Length && paths[i].StartsWith(start, StringComparison.Ordinal); i++)
            yield return paths[i];
    }

    public void Dispose() => _file.Dispose();

    /// <summary>Writes a pack. Equal assets share their bytes in the file. The same assets always make the same file, whatever their order.</summary>
    public static void Write(Stream stream, IEnumerable<KeyValuePair<string, byte[]>> assets)
    {
        var sorted = assets.OrderBy(a => a.Key, StringComparer.Ordinal).ToArray();
        var indexLength = 4 + sorted.Sum(a => StringLength(a.Key) + 12);
        var index = new MemoryStream(indexLength);
        using var writer = new BinaryWriter(index);
        writer.Write(sorted.Length);
        var offsets = new Dictionary<byte[], long>(new ContentComparer());
        var contents = new List<byte[]>();
        long nextOffset = Magic.Length + 4 + indexLength;
        foreach (var (path, bytes) in sorted)
        {
            if (!offsets.TryGetValue(bytes, out var offset))
            {
                offsets[bytes] = offset = nextOffset;
                contents.Add(bytes);
                nextOffset += bytes.Length;
            }
            writer.Write(path);
            writer.Write(offset);
            writer.Write(bytes.Length);
        }
        stream.Write(Magic);
        stream.Write(BitConverter.GetBytes(indexLength));
        index.WriteTo(stream);
        foreach (var bytes in contents) stream.Write(bytes);
    }

    static int StringLength(string text)
    {
        var bytes = Encoding.UTF8.GetByteCount(text);
        var prefix = 1;
        for (var rest = bytes >> 7; rest > 0; rest >>= 7) prefix++;
        return prefix + bytes;
    }

    sealed class ContentComparer : IEqualityComparer<byte[]>
    {
        public bool Equals(byte[]? a, byte[]? b) => a.AsSpan().SequenceEqual(b);

        public int GetHashCode(byte[] bytes)
        {
            var hash = new HashCode();
            hash.AddBytes(bytes);
            return hash.ToHashCode();
        }
    }

    byte[] ReadExactly(long offset, int length)
    {
        var bytes = new byte[length];
        for (var done = 0; done < length;)
        {
            var read = RandomAccess.Read(_file, bytes.AsSpan(done), offset + done);
            if (read == 0) throw new EndOfStreamException($"the pack {Name} is cut short");
            done += read;
        }
        return bytes;
    }
}
