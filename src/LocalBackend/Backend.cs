using System.Net;
using Kestrune;
using Shared.Utility;

namespace LocalBackend;

/// <summary>
/// The whole backend behind one address: the game's operations, the time, the identity pool, object storage,
/// the platform's store, the offer wall and downloads.
/// </summary>
public sealed class Backend : IDisposable
{
    const int MaxFormBytes = 1024 * 1024;
    readonly GameService _game;
    readonly IdentityService _identities;
    readonly StorageService _storage;
    readonly DownloadService _downloads;
    readonly StoreService _store;
    readonly OfferWallService _offerWall;

    public Backend(BackendSettings settings)
    {
        _downloads = new DownloadService(settings.DownloadFolder);
        Data = new BackendData(settings, new RankingRules(_downloads.ReadArchive));
        Time = new TimeService(settings);
        _game = new GameService(Data);
        try
        {
            _identities = new IdentityService(settings.Time, Data.State);
        }
        catch
        {
            Data.Dispose();   // the next try needs its files
            throw;
        }
        _storage = new StorageService(Data.Objects, _identities, Data.State, new SimulatedSnapshots(Data.Players).Find);
        _store = new StoreService(_game, new ProductList(_downloads.ReadArchive));
        _offerWall = new OfferWallService(Data, _game);
    }

    public BackendData Data { get; }
    public TimeService Time { get; }

    public async Task<HttpResponseMessage> AnswerAsync(HttpRequestMessage request)
    {
        try
        {
            return await FindAnswerAsync(request);
        }
        catch (TooLargeException)
        {
            return Http.Status(HttpStatusCode.RequestEntityTooLarge);
        }
    }

    /// <summary>Changes the data directly, while no request of the game's client is answered.</summary>
    public void Locked(Action<BackendData> change) => _game.Locked(() =>
    {
        change(Data);
        return true;
    });

    public void Dispose() => Data.Dispose();

    async Task<HttpResponseMessage> FindAnswerAsync(HttpRequestMessage request)
    {
        var path = request.RequestUri!.AbsolutePath;
        if (path == "/api/kapwe") return Time.Answer();
        if (path.StartsWith("/api/", StringComparison.Ordinal))
        {
            var requestId = request.Headers.TryGetValues(Const.RequestIdHeader, out var ids) ? ids.First() : null;
            var json = _game.Answer(path, await BodyOf(request), requestId, isRecall: request.Headers.Contains(Const.RecallHeader));
            return json is null ? Http.Status(HttpStatusCode.NotFound) : Http.Json(json);
        }
        if (path == "/store/purchase") return _store.Answer(await BodyOf(request));
        if (OfferWallService.Serves(path)) return _offerWall.Answer(request.RequestUri);
        if (path.StartsWith("/resources/", StringComparison.Ordinal) || path.StartsWith("/master/", StringComparison.Ordinal))
            return _downloads.Answer(request);
        return request.Headers.TryGetValues("X-Amz-Target", out var targets)
            ? _identities.Answer(targets.First(), await BodyOf(request))
            : await _storage.AnswerAsync(request);
    }

    static async Task<string> BodyOf(HttpRequestMessage request)
    {
        if (request.Content is null) return "";
        using var reader = new StreamReader(new LimitedStream(await request.Content.ReadAsStreamAsync(), MaxFormBytes));
        return await reader.ReadToEndAsync();
    }
}
