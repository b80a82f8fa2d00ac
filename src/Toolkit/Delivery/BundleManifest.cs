using System.Text.Json;

namespace Drovlet;

/// <param name="Hash">SHA-256 of the file as it is stored here. Downloads are named after it, so a name never changes its content.</param>
public sealed record BundleFile(string Hash, long Size);

/// <summary>
/// What a source consists of, as JSON. A bundle is a pack (see <see cref="Pack"/>); it travels scrambled, under its hash
/// with the ending ".bundle". The catalogue has a line for each asset: its path, a tab, the number of its bundle.
/// </summary>
public sealed record BundleManifest(BundleFile Catalog, BundleFile[] Bundles)
{
    public const string Ending = ".bundle";

    public static BundleManifest Read(ReadOnlySpan<byte> json)
    {
        try
        {
            var manifest = JsonSerializer.Deserialize<BundleManifest>(json);
            // Hashes become file names here.
            if (manifest is { Catalog: not null, Bundles: not null } && manifest.Bundles.Append(manifest.Catalog).All(IsSound))
                return manifest;
        }
        catch (JsonException) { }
        throw new InvalidDataException("the manifest can't be read");
    }

    public byte[] Write() => JsonSerializer.SerializeToUtf8Bytes(this);

    static bool IsSound(BundleFile file) =>
        file is { Size: >= 0, Hash.Length: 64 } && file.Hash.All(static letter => char.IsAsciiHexDigitLower(letter));
}
