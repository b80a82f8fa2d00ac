/*
 * Turns sets of assets into the folder a client downloads from: one scrambled pack per bundle, a
 * catalogue and a manifest. Write hashes each pack before scrambling it, names it after that hash,
 * and writes the lists only after the packs they refer to. Files that the new manifest doesn't
 * need are deleted last.
 */
using System.Security.Cryptography;
using System.Text;

namespace Drovlet;

/// <summary>Creates the files of a source, as they are served to clients.</summary>
public static class BundleWriter
{
    /// <summary>
    /// Must be given unscrambled bytes, since clients compare the hash after decoding.
    /// </summary>
    public static BundleFile Describe(ReadOnlySpan<byte> content) =>
        new(Convert.ToHexStringLower(SHA256.HashData(content)), content.Length);

    /// <param name="bundles">The assets of each bundle by their path.</param>
    public static void Write(string folder, IBundleOrigin source, IEnumerable<IReadOnlyDictionary<string, byte[]>> bundles)
    {
        Directory.CreateDirectory(folder);
        var files = new List<BundleFile>();
        var catalog = new StringBuilder();
        foreach (var assets in bundles)
        {
            var pack = new MemoryStream();
            Pack.Write(pack, assets);
            var bytes = pack.ToArray();
            var file = Describe(bytes);
            // files.Count is read before the bundle is added, so it is the bundle's index in the
            // manifest: 0 for the first.
            foreach (var path in assets.Keys.Order(StringComparer.Ordinal))
                catalog.Append(path).Append('\t').Append(files.Count).Append('\n');
            files.Add(file);
            var target = Path.Combine(folder, file.Hash + BundleManifest.FileExtension);
            // The name stands for the content, so an existing file is kept. The catalogue and the
            // file list already include it.
            if (File.Exists(target)) continue;
            // Scrambles the array in place, so the hash has to be taken before this.
            source.CreateScrambler().Encode(bytes, 0, bytes.Length, 0);
            Files.Replace(target, bytes);
        }
        var catalogBytes = Encoding.UTF8.GetBytes(catalog.ToString());
        Files.Replace(Path.Combine(folder, source.CatalogName), catalogBytes);
        Files.Replace(Path.Combine(folder, source.ManifestName), new BundleManifest(Describe(catalogBytes), [.. files]).Write());
        var kept = files.Select(file => file.Hash + BundleManifest.FileExtension).Append(source.CatalogName).Append(source.ManifestName)
            .ToHashSet();
        foreach (var old in Directory.GetFiles(folder).Where(old => !kept.Contains(Path.GetFileName(old)))) File.Delete(old);
    }
}
