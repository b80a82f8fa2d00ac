using System.Text.Json;

namespace Drovlet;

/// <param name="Hash">The SHA-256 of the unscrambled file. Downloads are named after it, so a name always stands for the same content.</param>
public sealed record BundleFile(string Hash, long Size);

/// <summary>
/// Lists the files of a source, as JSON. A bundle is a pack (see <see cref="Pack"/>). It is served scrambled, with its hash as
/// its name and the extension ".bundle". The catalogue has a line for each asset: its path, a tab, the number of its bundle.
/// </summary>
public sealed record BundleManifest(BundleFile Catalog, BundleFile[] Bundles)
{
    public const string FileExtension = ".bundle";

    public static BundleManifest Read(ReadOnlySpan<byte> json)
    {
        try
        {
            var manifest = JsonSerializer.Deserialize<BundleManifest>(json);
            // Hashes are used as file names, so check them.
            if (manifest is { Catalog: not null, Bundles: not null } && manifest.Bundles.Append(manifest.Catalog).All(IsValid))
                return manifest;
        }
        catch (JsonException) { }
        throw new InvalidDataException("the manifest can't be read");
    }

    public byte[] Write() => JsonSerializer.SerializeToUtf8Bytes(this);

    static bool IsValid(BundleFile file) =>
        file is { Size: >= 0, Hash.Length: 64 } && file.Hash.All(static letter => char.IsAsciiHexDigitLower(letter));
}
