using LocalBackend;

namespace Ostra.Tests.Safety;

/// <summary>Checks that nothing is lost or granted twice: either all of an action has happened, or nothing, and then it can be done again.</summary>
[Trait("Kind", "sweep")]
public sealed partial class InterruptedActionTests : OnlineTest
{
    public static TheoryData<string> Names => [.. PlayerActions.All.Select(action => action.Name)];

    Recorder _recorder = null!;

    /// <summary>The game's clock. By the computer's, rewards that wait in the account would not have begun yet, or would have ended.</summary>
    protected override BackendSettings BackendSettings => base.BackendSettings with { Time = new GameTime() };

    [Theory]
    [MemberData(nameof(Names))]
    public void An_action_is_safe_if_the_game_ends_at_any_moment(string name)
    {
        var action = PlayerActions.All.Single(action => action.Name == name);
        var (moments, after) = Record(action);
        Assert.NotEmpty(moments);
        foreach (var moment in moments) Check(action, moment, after, () => { });
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void An_action_is_safe_if_any_request_or_answer_is_lost(string name)
    {
        var action = PlayerActions.All.Single(action => action.Name == name);
        var (_, after) = Record(action);
        for (var (request, count) = (0, _recorder.Requests); request < count; request++)
            foreach (var loss in new[] { Loss.Request, Loss.Answer })
                Check(action, _start with { Name = $"{loss} {request + 1} of {count} is lost" }, after, () => Try(action, request, loss));
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void Doing_an_action_twice_at_once_gives_no_more_than_one_after_the_other(string name)
    {
        var action = PlayerActions.All.Single(action => action.Name == name);
        var (_, once) = Record(action);
        Run(() => Quietly(action.Do));
        var twice = Settled();
        StartFrom(() => _start.PutBack(Files.Path(Book)));
        Begin();
        Run(() => Task.WhenAll(Quietly(action.Do), Quietly(action.Do)));
        var both = Settled();
        var toOnce = PlayerSnapshot.Difference(once, both);
        var toTwice = PlayerSnapshot.Difference(twice, both);
        Assert.True(toOnce == "" || toTwice == "", $"{name}: differences to doing it once:\n{toOnce}\nand to doing it twice:\n{toTwice}");

        static async Task Quietly(Func<Task> action)
        {
            try
            {
                await action();
            }
            catch (Exception)
            {
                // The second one may find nothing left to do.
            }
        }
    }

    [Theory]
    [InlineData("a film in the gift box")]
    [InlineData("a pack for a film")]
    [InlineData("bottles for a film")]
    [InlineData("raffle tickets for a film")]
    [InlineData("scratch cards for a film")]
    [InlineData("the day's free courier")]
    public void What_costs_nothing_is_limited_but_comes_back_the_next_day(string name)
    {
        var action = PlayerActions.All.Single(action => action.Name == name);
        Begin();
        Run(() => action.Prepare(Backend));
        for (var day = 1; day <= 2; day++)
        {
            Assert.NotEqual("", Gain());
            Assert.Equal("", Gain());
            Pass(24 * 3600);
            Run(Connect);
        }

        string Gain()
        {
            var before = Settled();
            for (var i = 0; i < 5; i++) Run(action.Do);
            return PlayerSnapshot.Difference(before, Settled());
        }
    }

    /// <summary>The backend still knows the requests that were made after the copy.</summary>
    [Fact]
    public void A_purchase_is_delivered_after_an_older_copy_was_restored()
    {
        var action = PlayerActions.All[0];
        Begin();
        Run(() => action.Prepare(Backend));
        var copy = _recorder.Begin();
        Run(action.Do);
        var path = Files.Path("copy.db");
        StartFrom(() =>
        {
            File.WriteAllBytes(path, copy.Database);
            DatabaseCopy.Prepare(path);
            DatabaseCopy.PutInPlace(path);
        });
        Begin();
        Run(action.Do);
        Settled();
        Assert.Equal((2, 680 - 2 * 250), (Wallet.TicketCounts[1], Wallet.TotalCoin.CurrentValue));
    }

    Moment _start;

    (List<Moment>, SortedDictionary<string, string> After) Record(PlayerAction action)
    {
        Begin();
        Run(() => action.Prepare(Backend));
        // Looking at the shop already records what was seen. That isn't part of any action.
        ShopPackStore.Instance.Initialize(ShopCategory.Other, 0, false);
        ShopStore.Instance.BuildCoinRows();
        ShopPackStore.Instance.RefreshAppeals(ShopPackMasterAPI.GetPacksOnSale(), ShopStore.Instance.CoinRows);
        _start = _recorder.Begin();
        var before = PlayerSnapshot.Of(Player);
        Run(action.Do);
        var moments = _recorder.End();
        Assert.True(PlayerSnapshot.Difference(before, PlayerSnapshot.Of(Player)) != "", $"{action.Name} changes nothing");
        return (moments, Settled());
    }

    /// <summary>
    /// Starts from this moment, and repeats the action if it is incomplete. Anything that was already paid or given would then be doubled.
    /// </summary>
    void Check(PlayerAction action, Moment moment, SortedDictionary<string, string> after, Action first)
    {
        StartFrom(() => moment.PutBack(Files.Path(Book)));
        Begin();
        first();
        var missing = PlayerSnapshot.Difference(after, Settled());
        if (missing == "") return;
        Run(action.Do);
        var difference = PlayerSnapshot.Difference(after, Settled());
        Assert.True(difference == "", $"{action.Name}, {moment.Name}:\n{missing}\nand after it was repeated:\n{difference}");
    }

    void Begin()
    {
        BackendConnection.Handler = _recorder = new(new BackendHandler(Backend), Files.Path(Book));
        Run(Connect);
    }

    void Try(PlayerAction action, int request, Loss loss)
    {
        _recorder.Lose(request, loss);
        try
        {
            Run(action.Do);
        }
        catch (Exception)
        {
            // The error doesn't matter, only what the player has.
        }
    }

    /// <summary>Runs what the home screen does automatically, receives all gifts, and returns what the player has.</summary>
    static SortedDictionary<string, string> Settled()
    {
        PlayerActions.SameDice();
        UserInformationModel? known = null;
        Run(async () =>
        {
            if (!StatusAPI.GetIsNoNeedUploadUserData()) await UserProfileActions.UpdateUserInformationAsync(default);
            await UnfinishedDraws.FinishAsync();
            await UnfinishedPurchases.FinishAsync();
            await RewardReceiveActions.ReceiveAllGiftsAsync(false, default);
            known = await GameApi.Instance.FetchUserInformation();
        });
        var all = PlayerSnapshot.Of(Player);
        all["what others see"] = $"{known!.Nickname} {known.Thumbnail} {known.Level} {known.Title} {known.FriendCount}";
        return all;
    }

    static void Run(Func<Task> step) => Loop.Run(step());
}
