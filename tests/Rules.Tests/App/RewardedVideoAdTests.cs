namespace Ostra.App;

/// <summary>A film pays its reward once, and only when it was seen.</summary>
public sealed class RewardedVideoAdTests : RulesTest
{
    readonly Cinema _cinema = new();
    readonly Foyer _foyer = new();

    public RewardedVideoAdTests()
    {
        Loop.Reset();
        Constants(("ad_reward_max_retry_count", 3), ("ad_reward_retry_interval_milliseconds", 500), ("video_ad_result_timeout", 3));
        RewardedVideoAd.Setup(_cinema, _foyer, _foyer);
    }

    void Open() => Loop.Run(RewardedVideoAd.InitializeAsync(default));

    public static TheoryData<string, Action<Cinema>, bool, int> Endings => new()
    {
        { "seen", cinema => { cinema.Rewarded.OnNext(default); cinema.Hidden.OnNext(default); }, true, 0 },
        { "seen, as is known late", cinema => { cinema.Hidden.OnNext(default); Later.Call(2, () => cinema.Rewarded.OnNext(default)); }, true, 0 },
        { "closed", cinema => cinema.Hidden.OnNext(default), false, 1 },
        { "broken", cinema => cinema.DisplayFailed.OnNext(default), false, 1 },
    };

    [Theory, MemberData(nameof(Endings))]
    public void A_film_is_rewarded_when_it_was_seen(string how, Action<Cinema> end, bool isRewarded, int explanations)
    {
        Open();
        var showing = RewardedVideoAd.TryShowAsync(default);
        Loop.RunFor(1);
        Assert.True(_cinema.Shows == 1 && _foyer.IsShowing, how);
        end(_cinema);
        Loop.RunFor(4);
        Assert.Equal((true, isRewarded, explanations, false), (showing.IsCompleted, showing.Result, _foyer.Explained.Count, _foyer.IsShowing));
    }

    [Fact]
    public void Without_a_film_the_player_is_told_after_a_few_tries()
    {
        var early = RewardedVideoAd.TryShowAsync(default);
        Assert.True(early is { IsCompleted: true, Result: false });
        _cinema.HasFilms = false;
        Open();
        var showing = RewardedVideoAd.TryShowAsync(default);
        Loop.RunFor(.9f);
        Assert.Single(_foyer.Explained);
        Loop.RunFor(4);
        Assert.Equal((false, 0, 2), (showing.Result, _cinema.Shows, _foyer.Explained.Count));
    }

    [Fact]
    public void Two_taps_get_one_film_and_one_reward()
    {
        Open();
        var shows = new[] { RewardedVideoAd.TryShowAsync(default), RewardedVideoAd.TryShowAsync(default) };
        Loop.RunFor(1);
        _cinema.Rewarded.OnNext(default);
        _cinema.Hidden.OnNext(default);
        Loop.RunFor(4);
        Assert.Equal((1, 1, 0), (_cinema.Shows, shows.Count(show => show.Result), _foyer.Explained.Count));
    }

    [Fact]
    public void Whoever_leaves_takes_the_film_along()
    {
        Open();
        using var leaving = new CancellationTokenSource();
        var showing = RewardedVideoAd.TryShowAsync(leaving.Token);
        Loop.RunFor(1);
        leaving.Cancel();
        Loop.RunFor(1);
        Assert.Equal((false, 0, false), (showing.Result, _cinema.Running, _foyer.IsShowing));
        Assert.IsAssignableFrom<OperationCanceledException>(Assert.Single(_foyer.Explained));
    }

    [Fact]
    public void Whoever_shows_films_knows_what_the_player_allows()
    {
        RewardedVideoAd.AllowDataUse(false);
        Open();
        RewardedVideoAd.AllowDataUse(true);
        Assert.Equal(["don't sell", "LDU 0 0", "consent", "sell", " 0 0"], _cinema.Told);
    }

    [Fact]
    public void Films_that_cannot_be_loaded_are_asked_for_ever_more_rarely()
    {
        _cinema.HasFilms = false;
        Open();
        List<int> loads = [];
        for (var second = 0; second < 16; second++)
        {
            loads.Add(_cinema.Loads);
            Loop.RunFor(1);
        }
        Assert.Equal([1, 1, 2, 2, 2, 2, 3, 3, 3, 3, 3, 3, 3, 3, 4, 4], loads);
    }

    public sealed class Cinema : IRewardedAdService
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

        public bool HasFilms { get; set; } = true;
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
            (HasFilms ? Loaded : LoadFailed).OnNext(default);
        }

        public bool IsReady(string adUnitId) => HasFilms;
        public void Show(string adUnitId) => (Shows, Running) = (Shows + 1, 1);
        public void Hide() => Running = 0;
    }

    sealed class Foyer : ILoadingScreen, IAdClientExceptionHandler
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
