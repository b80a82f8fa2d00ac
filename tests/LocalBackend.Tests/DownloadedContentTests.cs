/*
 * Runs the game's client code against a backend in the same process, from downloading content to
 * buying gems and ranking players. The download test first fetches master data, then registers a
 * resource provider, and lets RemoteBundleDownloadStore check and download through events on the
 * EventBus. GiveUp and StartPaused steer that download with the _pauses subject, which must have
 * been handed to the store's Setup before. The other tests cover scratch prizes, purchases and
 * rankings that have ended.
 */
using Drovlet;
using Kestrune;
using Ostra;
using Ostra.Data;
using Ostra.Stores;
using Packer;
using Shared.Utility;
using Shared.Utility.Resource.Provider;

namespace LocalBackendTests;

/// <summary>Tests the first start as players have it: everything is downloaded from the backend, which serves the game's own content.</summary>
public sealed class DownloadedContentTests : ClientTest
{
    /// <summary>
    /// Carries true for a pause and false for its end to the download store.
    /// </summary>
    readonly Subject<bool> _pauses = new();

    protected override LocalBackend.BackendSettings Settings => base.Settings with { DownloadFolder = DeliveredContent.Ensure() };

    [Fact]
    public async Task Master_data_and_assets_are_downloaded_and_can_be_used()
    {
        // Starts without assets from earlier tests, which would leave nothing to download. The
        // reset at the end does the same for later tests.
        Assets.Reset();
        // Must come before the update, which fetches its data through BackendConnection.
        BackendConnection.Handler = new LocalBackend.BackendHandler(Backend);
        await MasterDataUpdater.UpdateAsync(default);
        var provider = new OstraResourceProvider(OstraResourceProvider.Sources, false, BackendConnection.Http);
        provider.Initialize();
        Locator.Instance.Register<IResourceProvider>(provider);
        var store = RemoteBundleDownloadStore.Instance;
        store.Setup(_pauses);

        EventBus.Instance.Publish(new CheckRemoteBundleAction());
        var check = await store.CheckCompleted.LastAsync();
        // A wide range that still rules out an empty or tiny delivery without depending on the
        // exact size of the content.
        Assert.InRange(check.DownloadSize, 5_000_000, 100_000_000);
        // The failed attempt comes first, and the same check result is then used again. This shows
        // that a failure does not block the next download.
        await GiveUp(store, provider.Loader, check);
        StartPaused(provider.Loader, check);
        Assert.True(store.IsDownloading);
        _pauses.OnNext(false);
        var last = await store.Progress.LastAsync();

        Assert.Equal(last.Total, last.Done);
        Assert.False(store.IsDownloading);
        Assert.NotNull(provider.Load<Sprite>("couriers/bram-a1-default"));
        // A second check finds nothing left to download, so the files were kept and recognised.
        EventBus.Instance.Publish(new CheckRemoteBundleAction());
        Assert.False((await store.CheckCompleted.LastAsync()).HasDownload);
        provider.Loader.Dispose();
        Assets.Reset();
    }

    /// <summary>New master data came while the program was paused. The failure is reported though nobody watches the download.</summary>
    async Task GiveUp(RemoteBundleDownloadStore store, DrovletLoader loader, DownloadCheckResult check)
    {
        var reports = new Reports();
        EventBus.ExceptionHandler = reports;
        StartPaused(loader, check);
        // Must happen between pause and resumption, so that the running download meets a version
        // that has changed since its start.
        DataContainers.Instance.PlayerData.PlayerVersion = new() { Id = 1, GameVersion = 2 };
        _pauses.OnNext(false);
        var failure = await Assert.ThrowsAsync<DownloadException>(() => store.Progress.LastAsync());
        // The handler must get the same exception object as the awaiting caller, and exactly once.
        Assert.Equal([failure], reports.Failures);
        // Takes the changed version back, because the caller starts the download again.
        DataContainers.Instance.PlayerData.PlayerVersion = null;
    }

    /// <summary>Pauses first. Otherwise, the whole download could be complete before the pause on a busy machine.</summary>
    void StartPaused(DrovletLoader loader, DownloadCheckResult check)
    {
        // Needs three steps in this order: the loader is paused, the download is requested, and
        // the store learns of the pause. Callers resume with _pauses.OnNext(false).
        loader.Pause();
        EventBus.Instance.Publish(new StartRemoteBundleDownloadAction(check));
        _pauses.OnNext(true);
    }

    public override void Dispose()
    {
        // The handler is static and would otherwise stay in place for later tests.
        EventBus.ExceptionHandler = null;
        base.Dispose();
    }

    sealed class Reports : IExceptionHandler
    {
        public List<Exception> Failures { get; } = [];
        public void Handle(Exception exception) => Failures.Add(exception);
    }

    /// <summary>The first winners get the prize, so nobody may claim to have been earlier than they were.</summary>
    [Fact]
    public async Task A_rare_scratch_prize_cannot_be_claimed_with_an_earlier_time()
    {
        // A score holds the seconds left until the end, times 100,000, plus smaller digits. With
        // 10 seconds left, 1,004,711 is honest, while 361,000,000 claims a win one hour earlier. A
        // higher score therefore means an earlier win.
        const int gradeA = 1, perSecond = 100_000;
        var (_, id) = await Join();
        await KestruneClient.RegisterRanking(new(gradeA));
        var left = (long)(new DateTime(2026, 7, 1) - Backend.Data.Clock.Now).TotalSeconds;
        var tooMuch = new SendRankingScoreRequest(gradeA, (left + 3600) * perSecond);
        Assert.Equal(ErrorType.RankingSendScoreInvalidScoreError, await Refused(() => KestruneClient.SendRankingScore(tooMuch)));
        // 4711 is less than one second's worth, so the claimed second stays the current one.
        await KestruneClient.SendRankingScore(new SendRankingScoreRequest(gradeA, left * perSecond + 4711));
        Assert.Contains((await KestruneClient.FetchRankingUserList(new(gradeA, 1, 3))).RankingUserList, winner => winner.UserSubId == id);
    }

    [Fact]
    public async Task A_purchase_brings_the_gems_of_the_product_to_the_wallet()
    {
        BackendConnection.Handler = new LocalBackend.BackendHandler(Backend);
        await Api.LoginWithRetryAsync(new ApiErrorHandler());
        var store = new BackendStore();

        var receipt = await store.BuyAsync("fernquill.gems.1", "t1", default);
        // Fetching the user information updates Api.PaidCoin, which is compared below.
        await Api.FetchUserInformation();

        Assert.Equal(("fernquill.gems.1", 100), (receipt.ProductId, Api.PaidCoin.CurrentValue));
        await Assert.ThrowsAsync<HttpRequestException>(() => store.BuyAsync("fernquill.gems.999", "t2", default));
        // Repeats the purchase by hand with the transaction id from the receipt. The gems must
        // stay at 100 and not become 200.
        var again = new StringContent($$"""
            {"userId":"{{AccountAPI.GetUserId()}}","loginToken":"{{AccountAPI.GetLoginToken()}}",
            "productId":"fernquill.gems.1","transactionId":"{{receipt.TransactionId}}"}
            """);
        await BackendConnection.Http.PostAsync("http://backend/store/purchase", again);
        Assert.Equal(100, (await Api.FetchUserInformation()).Currency.PaidCurrencyAmount);
    }

    /// <summary>Otherwise, players who return late would be rewarded for a lower rank than they had.</summary>
    [Theory]
    [InlineData("best of a run", 1091, "2027-7-1 17:00:00", "2027-7-15 15:59:59")]
    [InlineData("total of a job", 1022, "2027-2-1 17:00:00", "2027-2-15 15:59:59")]
    [InlineData("first half of a run", 10512, "2027-4-1 17:00:00", "2027-4-7 16:00:00")]
    [InlineData("second half of a run", 10522, "2027-4-7 17:00:00", "2027-4-15 15:59:59")]
    [InlineData("first half of a job", 10612, "2027-5-1 17:00:00", "2027-5-7 16:00:00")]
    public void Ranks_no_longer_change_after_a_ranking_has_ended(string _, int ranking, string start, string end)
    {
        var first = TimeUtility.Parse(start);
        var last = TimeUtility.Parse(end);
        // The time is an argument, so the test's clock need not move. Joined into one string, the
        // whole order of players can be compared at once.
        string Places(DateTime now) => string.Join(' ', Backend.Data.Rankings.Of(ranking, now).Places(1, 1000));

        Assert.NotEmpty(Places(first));
        // Ranks must still move on the last day, or the unchanged ranks after the end would prove
        // nothing.
        Assert.NotEqual(Places(last.AddDays(-1)), Places(last));
        var final = Places(last);
        Assert.Equal([final, final], [Places(last.AddHours(5)), Places(last.AddDays(20))]);
        // The final ranks must not depend on what the backend held in memory.
        Restart();
        Assert.Equal(final, Places(last.AddDays(21)));
    }
}
