using System.Collections.Concurrent;
using Shared.Utility;

namespace Ostra.Data;

/// <summary>
/// Downloads the published master data into memory. An update is all or nothing: if any
/// category can't be downloaded or read, nothing changes, and the next start tries again.
/// </summary>
public static class MasterDataUpdater
{
    const string NoVersion = "the published master data has no version";

    /// <summary>The client that downloads the archives. If the backend runs inside the game, this is set to a client that reaches it.</summary>
    public static HttpClient Client { get; set; } = new() { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>The language of the loaded master data.</summary>
    static string? _language;
    /// <summary>The tables in the loaded master data.</summary>
    static HashSet<(Type RowType, int Division)> _tables = [];

    internal static TimeSpan RetryPause { get; set; } = TimeSpan.FromMilliseconds(500);

    /// <summary>The address of a category's archive in the player's language.</summary>
    public static string GetMasterUrl(string key) =>
        $"{Deployment.Get("master.host")}/master/prd/{TextTables.Language.Code()}/{key}.json.encrypted.zip";

    /// <summary>
    /// Whether the published master data has a different version from ours. A lower one counts, too: the version is the time of
    /// the last change, and ours may come from a clock that was ahead. Also applies the published rules for client and asset versions.
    /// </summary>
    public static async Task<bool> HasNewMasterVersionAsync(CancellationToken cancellation)
    {
        if (Version is not { } held) return true;
        var category = MasterDataRegistrar.Categories[0];
        var archive = await DownloadAsync(category.Key, cancellation);
        var reader = await Task.Run(() => Read(archive), cancellation);
        if (reader.ReadList<VersionInfoEntity>(0) is not [var published, ..]) throw new InvalidDataException(NoVersion);
        // The rules for client and asset versions apply at once; the master version changes only after its update.
        var number = published.GameVersion;
        category.Fill(category.Container(DataContainers.Instance), reader);
        published.GameVersion = held.GameVersion;
        return held.GameVersion != number;
    }

    /// <summary>Updates the master data if another version has been published, or if the player has changed the language.</summary>
    public static async Task UpdateAsync(CancellationToken cancellation)
    {
        var language = TextTables.Language.Code();
        var cache = new MasterCache(language);
        if (Version is null || _language != language) await LoadAsync(cache, language);
        if (_language == language && !await HasNewMasterVersionAsync(cancellation)) return;

        var archives = new ConcurrentDictionary<string, byte[]>();
        await Parallel.ForEachAsync(MasterDataRegistrar.Categories,
            new ParallelOptions { MaxDegreeOfParallelism = 6, CancellationToken = cancellation },
            async (category, token) => archives[category.Key] = await DownloadAsync(category.Key, token));
        await ApplyAsync(archives);
        _language = language;
        if (DataContainers.Instance.PlayerData.PlayerVersion is { } player)
        {
            player.GameVersion = Version!.GameVersion;
            DataContainers.Instance.PlayerData.SavePlayerVersion();
        }
        try
        {
            await Task.Run(() => cache.Write(archives), CancellationToken.None);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"master data can't be cached, the next start will download it again: {error.Message}");
        }
    }

    static VersionInfoEntity? Version => DataContainers.Instance.Version.VersionInfoList.OrEmpty().FirstOrDefault();

    /// <summary>Fills the containers from the cache. If it is empty or damaged, they stay as they are.</summary>
    static async Task LoadAsync(MasterCache cache, string language)
    {
        try
        {
            var keys = MasterDataRegistrar.Categories.Select(category => category.Key);
            if (await Task.Run(() => cache.Read(keys)) is not { } archives) return;
            await ApplyAsync(archives);
            _language = language;
        }
        // Catch everything: an exception that left this method would recur at every start.
        catch (Exception error)
        {
            Log.Warning($"cached master data can't be read and will be downloaded again: {error.Message}");
        }
    }

    /// <summary>Reads all archives in parallel, and changes the containers only if all of them are valid.</summary>
    internal static async Task ApplyAsync(IReadOnlyDictionary<string, byte[]> archives)
    {
        var readers = await Task.WhenAll(MasterDataRegistrar.Categories.Select(category => Task.Run(() => ReadCategory(category.Key))));
        if (readers[0].ReadList<VersionInfoEntity>(0) is not [_, ..]) throw new InvalidDataException(NoVersion);
        var tables = readers.SelectMany(reader => reader.Tables).ToHashSet();
        if (Version is not null && _tables.Except(tables).FirstOrDefault() is { RowType: { } lost })
            throw new InvalidDataException($"the published master data has no {lost.Name} any more");
        _tables = tables;
        foreach (var (category, reader) in MasterDataRegistrar.Categories.Zip(readers))
            category.Fill(category.Container(DataContainers.Instance), reader);

        MasterJsonReader ReadCategory(string key)
        {
            try
            {
                return Read(archives[key]);
            }
            catch (Exception error)
            {
                throw new InvalidDataException($"master category \"{key}\" can't be read: {error.Message}", error);
            }
        }
    }

    public static MasterJsonReader Read(byte[] archive)
    {
        var text = ArchiveUnpacker.Unpack(archive);
        MasterArchiveTransform.Apply(text);
        return new MasterJsonReader(text, RecordStore.Instance);
    }

    static Task<byte[]> DownloadAsync(string key, CancellationToken cancellation) =>
        new WebRequestAgent(Client, TimeSpan.FromSeconds(3000), retryCount: 3, RetryPause).GetAsync(GetMasterUrl(key), cancellation);
}
