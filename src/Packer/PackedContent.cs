using System.Diagnostics;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Ostra.Data;
using Packer.Art;

namespace Packer;

/// <summary>
/// The packs that the game loads, built from content/ into out/content/. Missing and outdated packs are built on demand, which takes a few
/// seconds for all, and some milliseconds if nothing has changed. They are cached in the user's cache folder by a hash of their sources,
/// so that other copies of the project on the same machine needn't build them again.
/// <code>
/// sprites.pack  look/NAME.svg as "NAME", and every "Sprite/..." path and sheet that the game asks for
/// game.pack     templates, stages, maps, stories and texts, at the paths the game asks for
/// sounds.pack   recipes, and the sounds at "Audio/..." paths
/// fonts.pack    Font/NotoSans-Regular and -Bold, and what texts and names need of Font/NotoSansCJK, from the system's own packages;
///               Font/SignPainter, the letters of painted words
/// master.pack   the master tables in every language, as the archives that clients download
/// </code>
/// The format of packs is described at <see cref="Pack"/>, that of sprites at <see cref="SpriteFile"/>.
/// </summary>
public static class PackedContent
{
    const int MaxPacksInCache = 24;

    static readonly PackBuilder[] Builders = [new SpritePack(), new GamePack(), new SoundPack(), new FontPack(), new MasterPack()];

    static readonly string FolderBesideProgram = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The folder of the packs: beside the program once it is installed, otherwise out/content in the project.</summary>
    public static string Folder { get; } = Find();

    static readonly Lazy<IReadOnlyList<string>> Packs = new(BringUpToDate);
    static readonly Lazy<IAssetSource[]> OpenedPacks = new(() => [.. Ensure().Select(file => new Pack(file))]);

    /// <summary>Updates all packs, once per process, and returns their files. Several processes can call this at once.</summary>
    public static IReadOnlyList<string> Ensure() => Packs.Value;

    static IReadOnlyList<string> BringUpToDate()
    {
        var packs = Builders.Select(b => Path.Combine(Folder, b.Name + ".pack")).ToArray();
        if (IsShipped) return packs;
        var files = ContentFile.All(Checkout.Content);
        var stamp = StampOf(files);
        var stampFile = Path.Combine(Folder, "stamp");
        if (IsUpToDate()) return packs;
        Directory.CreateDirectory(Folder);
        using (TakeLock(Path.Combine(Folder, "lock")))
        {
            if (IsUpToDate()) return packs;
            var faults = new List<string>();
            foreach (var builder in Builders) Renew(builder, files, faults);
            foreach (var fault in faults) Log.Error($"content/{fault}");
            // If there are errors, keep the old stamp, so that they are reported again until they are fixed.
            if (faults.Count == 0) Files.Replace(stampFile, Encoding.ASCII.GetBytes(stamp));
        }
        return packs;

        bool IsUpToDate() => File.Exists(stampFile) && File.ReadAllText(stampFile) == stamp && packs.All(File.Exists);
    }

    /// <summary>Makes the content, and nothing else, loadable through <see cref="Assets"/> and reads the interface's texts.</summary>
    public static void Open()
    {
        Assets.Restart(OpenedPacks.Value);
        LocalizedText.Load();
    }

    /// <summary>Whether the content was shipped with the program. Then it is never updated, and its folder may be read-only.</summary>
    internal static bool IsShipped => Folder == FolderBesideProgram;

    static string Find()
    {
        if (Directory.Exists(FolderBesideProgram) && Directory.EnumerateFiles(FolderBesideProgram, "*.pack").Any()) return FolderBesideProgram;
        return Path.Combine(Checkout.Folder ?? throw new DirectoryNotFoundException($"no content beside {AppContext.BaseDirectory}"),
            "out", "content");
    }

    static void Renew(PackBuilder builder, ContentFile[] all, List<string> faults)
    {
        var files = all.Where(builder.Uses).ToArray();
        var target = Path.Combine(Folder, builder.Name + ".pack");
        var cached = Path.Combine(CacheFolder(), $"{builder.Name}-{HashOf(builder, files)}.pack");
        if (!File.Exists(cached))
        {
            var clock = Stopwatch.StartNew();
            var own = new List<string>();
            var assets = builder.Build(files, own);
            var pack = new MemoryStream();
            Pack.Write(pack, assets);
            Log.Info($"packed {builder.Name}: {assets.Count} assets, {pack.Length / 1e6:F1} MB in {clock.Elapsed.TotalSeconds:F1} s");
            if (own.Count > 0)
            {
                faults.AddRange(own);
                Files.Replace(target, pack.GetBuffer().AsSpan(0, (int)pack.Length));
                return;
            }
            Files.Replace(cached, pack.GetBuffer().AsSpan(0, (int)pack.Length));
            DeleteOldPacks(builder.Name);
        }
        File.SetLastWriteTimeUtc(cached, DateTime.UtcNow);
        // Don't just copy the file: after a power failure it could be empty, and the game would never start again.
        Files.Replace(target, File.ReadAllBytes(cached));
    }

    // Names, sizes and times tell whether anything may have changed; only then are the files read.
    static string StampOf(ContentFile[] files)
    {
        var text = new StringBuilder(PackerVersion).AppendJoin('\n', Builders.Select(builder => builder.Version)).Append('\n');
        foreach (var file in files)
            text.Append(file.Path).Append('\t').Append(file.Length).Append('\t').Append(file.Changed.Ticks).Append('\n');
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())));
    }

    static string HashOf(PackBuilder builder, ContentFile[] files)
    {
        var hashes = new string[files.Length];
        Parallel.For(0, files.Length, i => hashes[i] = $"{files[i].Path} {Convert.ToHexString(SHA256.HashData(files[i].Read()))}\n");
        var text = PackerVersion + builder.Version + string.Concat(hashes);
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..24];
    }

    // A changed packer must create new packs. Its sources are embedded and hashed, as an id of the assembly would differ between folders.
    static string PackerVersion { get; } = VersionOf(typeof(PackedContent).Assembly);

    static string VersionOf(Assembly packer)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var source in packer.GetManifestResourceNames().Order(StringComparer.Ordinal))
        {
            using var stream = packer.GetManifestResourceStream(source)!;
            hash.AppendData(SHA256.HashData(stream));
        }
        return $"{Convert.ToHexString(hash.GetHashAndReset())} {SpriteFile.Version}\n";
    }

    static string CacheFolder()
    {
        try
        {
            return Directory.CreateDirectory(Path.Combine(SystemCacheFolder(), "fernquill-packs")).FullName;
        }
        catch (Exception refused) when (refused is IOException or UnauthorizedAccessException)
        {
            // Some build servers have no home folder, or one that is read-only.
            return Directory.CreateDirectory(Path.Combine(Path.GetDirectoryName(Folder)!, "packs")).FullName;
        }
    }

    /// <summary>Returns the folder in which the programs of this system keep their caches.</summary>
    static string SystemCacheFolder()
    {
        if (Environment.GetEnvironmentVariable("XDG_CACHE_HOME") is { Length: > 0 } chosen) return chosen;
        if (OperatingSystem.IsWindows()) return Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData);
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile, Environment.SpecialFolderOption.DoNotVerify);
        return OperatingSystem.IsMacOS() ? Path.Combine(home, "Library", "Caches") : Path.Combine(home, ".cache");
    }

    static void DeleteOldPacks(string name)
    {
        var packs = new DirectoryInfo(CacheFolder()).EnumerateFiles(name + "-*.pack").OrderByDescending(f => f.LastWriteTimeUtc);
        foreach (var old in packs.Skip(MaxPacksInCache)) old.Delete();
    }

    internal static FileStream TakeLock(string lockFile)
    {
        while (true)
        {
            try
            {
                return new FileStream(lockFile, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException held) when (Files.IsLocked(held))
            {
                Thread.Sleep(50);   // another process is packing
            }
        }
    }
}
