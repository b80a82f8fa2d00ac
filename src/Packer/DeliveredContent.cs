using System.Text;
using Drovlet;
using Engine;
using Ostra.Data;

namespace Packer;

/// <summary>
/// Creates the bundles that clients download, from the packed sprites. They are stored in the folder of the packs, at the paths of their URLs.
/// Each folder of sprites is split into bundles of up to about 2 MB. The names of the sprites decide where a new bundle can begin, so that
/// players download only one small bundle if an image changes.
/// </summary>
public static class DeliveredContent
{
    const int MinBundleBytes = 400_000, MaxBundleBytes = 2_000_000;

    /// <summary>Folders of images that the game can start without.</summary>
    static readonly string[] Folders = ["banners", "couriers", "events", "hideout", "items", "keepsakes", "lessons", "letters", "places",
        "Sprite/Tutorial"];

    /// <summary>Updates the bundles if the packed sprites have changed. Several processes can call this at once.</summary>
    /// <returns>The folder to serve.</returns>
    public static string Ensure()
    {
        PackedContent.Ensure();
        if (PackedContent.IsShipped) return PackedContent.Folder;
        var sprites = new FileInfo(Path.Combine(PackedContent.Folder, "sprites.pack"));
        var stampFile = Path.Combine(PackedContent.Folder, "resources.stamp");
        var stamp = $"{sprites.Length} {sprites.LastWriteTimeUtc.Ticks} {ResourceVersion}";
        if (IsUpToDate()) return PackedContent.Folder;
        using var alone = PackedContent.TakeLock(Path.Combine(PackedContent.Folder, "resources.lock"));
        if (IsUpToDate()) return PackedContent.Folder;
        using var pack = new Pack(sprites.FullName);
        Write(new AssetBundleSource(), Cut(pack));
        Write(new RemoteRawBundleSource(), []);
        DeleteOlder();
        Files.Replace(stampFile, Encoding.ASCII.GetBytes(stamp));
        return PackedContent.Folder;

        bool IsUpToDate() => File.Exists(stampFile) && File.ReadAllText(stampFile) == stamp;
    }

    /// <summary>Must be the version that the master data names for this version of the game.</summary>
    static string ResourceVersion => AppVersionCheck.Current;

    static void Write(RemoteAssetSource source, IEnumerable<IReadOnlyDictionary<string, byte[]>> bundles) =>
        BundleWriter.Write(Path.Combine(PackedContent.Folder, source.PathFor(ResourceVersion)), source, bundles);

    /// <summary>Deletes the bundles of earlier versions. Their catalogs and manifests would otherwise be copied into a release.</summary>
    static void DeleteOlder()
    {
        var ours = new DirectoryInfo(Path.Combine(PackedContent.Folder, new AssetBundleSource().PathFor(ResourceVersion))).Parent!.Parent!;
        foreach (var other in ours.Parent!.GetDirectories().Where(other => other.Name != ours.Name)) other.Delete(recursive: true);
    }

    static IEnumerable<IReadOnlyDictionary<string, byte[]>> Cut(Pack pack)
    {
        // An image may have several paths. They stay in one bundle, which is chosen by the path of the original file.
        var pictures = pack.Paths.GroupBy(pack.OffsetOf).Select(paths => (Name: OriginalOf(paths), Paths: paths))
            .OrderBy(picture => picture.Name, StringComparer.Ordinal);
        foreach (var folder in Folders)
        {
            var bundle = new Dictionary<string, byte[]>();
            var size = 0;
            foreach (var (name, paths) in pictures.Where(picture => picture.Name.StartsWith(folder + "/", StringComparison.Ordinal)))
            {
                if (size > MaxBundleBytes || (size > MinBundleBytes && IsBorder(name)))
                {
                    yield return bundle;
                    bundle = [];
                    size = 0;
                }
                var bytes = pack.Read(name)!;
                foreach (var path in paths) bundle[path] = bytes;
                size += bytes.Length;
            }
            if (bundle.Count > 0) yield return bundle;
        }
    }

    static string OriginalOf(IEnumerable<string> paths) =>
        paths.OrderBy(path => path.StartsWith("Sprite/", StringComparison.Ordinal)).ThenBy(path => path, StringComparer.Ordinal).First();

    /// <summary>
    /// Whether a new bundle can start at this name, as it can at one in eight. Only the name decides, so that a new image doesn't move other borders.
    /// </summary>
    static bool IsBorder(string name) => Encoding.UTF8.GetBytes(name).Aggregate(17u, (hash, letter) => hash * 31 + letter) % 8 == 0;
}
