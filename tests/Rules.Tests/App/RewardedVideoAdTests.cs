namespace Ostra.App;

/// <summary>A video ad is rewarded once, and only if it was watched.</summary>
public sealed class RewardedVideoAdTests : RulesTest
{
    readonly FakeAdService _ads = new();
    readonly FakeScreen _screen = new();

    public RewardedVideoAdTests()
    {
        Loop.Reset();
        Constants(("ad_reward_max_retry_count", 3), ("ad_reward_retry_interval_milliseconds", 500), ("video_ad_result_timeout", 3));
        RewardedVideoAd.Setup(_ads, _screen, _screen);
    }

    void Open() => Loop.Run(RewardedVideoAd.InitializeAsync(default));

    public static TheoryData<string, Action<FakeAdService>, bool, int> Endings => new()
    {
        { "seen", ads => { ads.Rewarded.OnNext(default); ads.Hidden.OnNext(default); }, true, 0 },
        { "seen, as is known late", ads => { ads.Hidden.OnNext(default); Later.Call(2, () => ads.Rewarded.OnNext(default)); }, true, 0 },
        { "closed", ads => ads.Hidden.OnNext(default), false, 1 },
        { "broken", ads => ads.DisplayFailed.OnNext(default), false, 1 },
    };

    [Theory, MemberData(nameof(Endings))]
    public void A_video_ad_is_rewarded_if_it_was_watched(string how, Action<FakeAdService> end, bool isRewarded, int explanations)
    {
        Open();
        var showing = RewardedVideoAd.TryShowAsync(default);
        Loop.RunFor(1);
        Assert.True(_ads.Shows == 1 && _screen.IsShowing, how);
        end(_ads);
        Loop.RunFor(4);
        Assert.Equal((true, isRewarded, explanations, false), (showing.IsCompleted, showing.Result, _screen.Explained.Count, _screen.IsShowing));
    }

    [Fact]
    public void The_player_is_told_if_no_video_ad_loads_after_a_few_tries()
    {
        var early = RewardedVideoAd.TryShowAsync(default);
        Assert.True(early is { IsCompleted: true, Result: false });
        _ads.HasAds = false;
        Open();
        var showing = RewardedVideoAd.TryShowAsync(default);
        Loop.RunFor(.9f);
        Assert.Single(_screen.Explained);
        Loop.RunFor(4);
        Assert.Equal((false, 0, 2), (showing.Result, _ads.Shows, _screen.Explained.Count));
    }

    [Fact]
    public void Two_taps_show_one_video_ad_and_give_one_reward()
    {
        Open();
        var shows = new[] { RewardedVideoAd.TryShowAsync(default), RewardedVideoAd.TryShowAsync(default) };
        Loop.RunFor(1);
        _ads.Rewarded.OnNext(default);
        _ads.Hidden.OnNext(default);
        Loop.RunFor(4);
        Assert.Equal((1, 1, 0), (_ads.Shows, shows.Count(show => show.Result), _screen.Explained.Count));
    }

    [Fact]
    public void A_video_ad_is_hidden_when_it_is_cancelled()
    {
        Open();
        using var leaving = new CancellationTokenSource();
        var showing = RewardedVideoAd.TryShowAsync(leaving.Token);
        Loop.RunFor(1);
        leaving.Cancel();
        Loop.RunFor(1);
        Assert.Equal((false, 0, false), (showing.Result, _ads.Running, _screen.IsShowing));
        Assert.IsAssignableFrom<OperationCanceledException>(Assert.Single(_screen.Explained));
    }

    [Fact]
    public void The_ad_service_is_told_whether_the_player_allows_data_use()
    {
        RewardedVideoAd.AllowDataUse(false);
        Open();
        RewardedVideoAd.AllowDataUse(true);
        Assert.Equal(["don't sell", "LDU 0 0", "consent", "sell", " 0 0"], _ads.Told);
    }

    [Fact]
    public void A_video_ad_that_fails_to_load_is_requested_less_and_less_often()
    {
        _ads.HasAds = false;
        Open();
        List<int> loads = [];
        for (var second = 0; second < 16; second++)
        {
            loads.Add(_ads.Loads);
            Loop.RunFor(1);
        }
        Assert.Equal([1, 1, 2, 2, 2, 2, 3, 3, 3, 3, 3, 3, 3, 3, 4, 4], loads);
    }

    public sealed class FakeAdService : IRewardedAdService
    {
        public Subject<Unit> Loaded { get; } = new();
        public Subject<Unit> LoadFailed { get; } = new();
        public Subject<Unit> DisplayFailed { get; } = new();
        public Subject<Unit> Rewarded { get; } = new();
        public Subject<Unit> Hidden { get; } = new();
        Observable<Unit> IRewardedAdService.Loaded => Loaded;
        Observable<Unit> IRewardedAdService.LoadFailed => LoadFailed;
        Observable<Unit> IRewardedAdService.DisplayFailed => DisplayFailed;
        Observable<Unit> IRewardedAdService.Rewarded => Rewarded;
        Observable<Unit> IRewardedAdService.Hidden => Hidden;

        public bool HasAds { get; set; } = true;
        public int Loads { get; private set; }
        public int Shows { get; private set; }
        public int Running { get; private set; }

        public Task StartAsync(CancellationToken cancellation) => Task.CompletedTask;

        public List<string> Told { get; } = [];

        public void GiveConsent() => Told.Add("consent");
        public void SetDoNotSell(bool isSet) => Told.Add(isSet ? "don't sell" : "sell");
        public void SetDataProcessing(IReadOnlyList<string> options, int country, int state) => Told.Add($"{string.Join(' ', options)} {country} {state}");

        public void Load(string adUnitId)
        {
            Loads++;
            (HasAds ? Loaded : LoadFailed).OnNext(default);
        }

        public bool IsReady(string adUnitId) => HasAds;
        public void Show(string adUnitId) => (Shows, Running) = (Shows + 1, 1);
        public void Hide() => Running = 0;
    }

    sealed class FakeScreen : ILoadingScreen, IAdClientExceptionHandler
    {
        public bool IsShowing { get; private set; }
        public List<Exception?> Explained { get; } = [];

        public Task ShowAsync(LoadingScreenKind kind, CancellationToken cancellation)
        {
            IsShowing = true;
            return Task.CompletedTask;
        }

        public Task HideAsync(CancellationToken cancellation, LoadingScreenKind kind)
        {
            IsShowing = false;
            return Task.CompletedTask;
        }

        public Task HandleAsync(Exception? failure, CancellationToken cancellation)
        {
            Explained.Add(failure);
            return Task.CompletedTask;
        }
    }
}
