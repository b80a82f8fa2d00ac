using LocalBackend;

namespace Ostra.Tests.Safety;

/// <summary>Nothing lost, nothing twice, nobody stuck: all of a deed has happened, or nothing of it, and then it can be done.</summary>
[Trait("Kind", "sweep")]
public sealed partial class SafetyTests : OnlineTest
{
    public static TheoryData<string> Names => [.. Deeds.All.Select(deed => deed.Name)];

    Recorder _recorder = null!;

    /// <summary>By the machine's clock, what waits in the account would have begun after the game's today, or ended before.</summary>
    protected override BackendSettings BackendSettings => base.BackendSettings with { Time = new GameTime() };

    [Theory]
    [MemberData(nameof(Names))]
    public void The_game_can_end_at_any_moment(string name)
    {
        var deed = Deeds.All.Single(deed => deed.Name == name);
        var (moments, after) = Record(deed);
        Assert.NotEmpty(moments);
        foreach (var moment in moments) Check(deed, moment, after, () => { });
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void Any_request_and_any_answer_can_get_lost(string name)
    {
        var deed = Deeds.All.Single(deed => deed.Name == name);
        var (_, after) = Record(deed);
        for (var (request, count) = (0, _recorder.Requests); request < count; request++)
            foreach (var loss in new[] { Loss.Request, Loss.Answer })
                Check(deed, _start with { Name = $"{loss} {request + 1} of {count} is lost" }, after, () => Try(deed, request, loss));
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void Two_at_the_same_time_get_no_more_than_one_after_the_other(string name)
    {
        var deed = Deeds.All.Single(deed => deed.Name == name);
        var (_, once) = Record(deed);
        Run(() => Quietly(deed.Do));
        var twice = Settled();
        StartFrom(() => _start.PutBack(Files.Path(Book)));
        Begin();
        Run(() => Task.WhenAll(Quietly(deed.Do), Quietly(deed.Do)));
        var both = Settled();
        var (toOnce, toTwice) = (Belongings.Difference(once, both), Belongings.Difference(twice, both));
        Assert.True(toOnce == "" || toTwice == "", $"{name}: to once\n{toOnce}\nto twice:\n{toTwice}");

        static async Task Quietly(Func<Task> deed)
        {
            try
            {
                await deed();
            }
            catch (Exception)
            {
                // The second one may find nothing left to do.
            }
        }
    }

    /// <summary>The backend knows all requests of the time that is gone with the newer database.</summary>
    [Fact]
    public void After_going_back_to_an_older_copy_what_is_paid_comes()
    {
        var deed = Deeds.All[0];
        Begin();
        Run(() => deed.Need(Backend));
        var copy = _recorder.Begin();
        Run(deed.Do);
        var path = Files.Path("copy.db");
        StartFrom(() =>
        {
            File.WriteAllBytes(path, copy.Database);
            DatabaseCopy.Prepare(path);
            DatabaseCopy.PutInPlace(path);
        });
        Begin();
        Run(deed.Do);
        Settled();
        Assert.Equal((2, 680 - 2 * 250), (Wallet.TicketCounts[1], Wallet.TotalCoin.CurrentValue));
    }

    Moment _start;

    (List<Moment>, SortedDictionary<string, string> After) Record(Deed deed)
    {
        Begin();
        Run(() => deed.Need(Backend));
        // Only looking notes what has been seen. That is no part of any deed.
        ShopPackStore.Instance.Initialize(ShopCategory.Other, 0, false);
        ShopStore.Instance.BuildCoinRows();
        ShopPackStore.Instance.RefreshAppeals(ShopPackMasterAPI.GetPacksOnSale(), ShopStore.Instance.CoinRows);
        _start = _recorder.Begin();
        var before = Belongings.Of(Player);
        Run(deed.Do);
        var moments = _recorder.End();
        Assert.True(Belongings.Difference(before, Belongings.Of(Player)) != "", $"{deed.Name} changes nothing");
        return (moments, Settled());
    }

    /// <summary>If not all of the deed has happened it is done once more: whatever had been paid or given already would then be there twice.</summary>
    void Check(Deed deed, Moment moment, SortedDictionary<string, string> after, Action first)
    {
        StartFrom(() => moment.PutBack(Files.Path(Book)));
        Begin();
        first();
        var missing = Belongings.Difference(after, Settled());
        if (missing == "") return;
        Run(deed.Do);
        var difference = Belongings.Difference(after, Settled());
        Assert.True(difference == "", $"{deed.Name}, {moment.Name}:\n{missing}\nand when it is done once more:\n{difference}");
    }

    void Begin()
    {
        BackendConnection.Handler = _recorder = new(new BackendHandler(Backend), Files.Path(Book));
        Run(Connect);
    }

    void Try(Deed deed, int request, Loss loss)
    {
        _recorder.Lose(request, loss);
        try
        {
            Run(deed.Do);
        }
        catch (Exception)
        {
            // Whatever the player is told: what counts is what they have.
        }
    }

    /// <summary>What the game does by itself when the player comes home, and then all gifts are taken.</summary>
    static SortedDictionary<string, string> Settled()
    {
        Deeds.SameDice();
        UserInformationModel? known = null;
        Run(async () =>
        {
            if (!StatusAPI.GetIsNoNeedUploadUserData()) await UserProfileActions.UpdateUserInformationAsync(default);
            await UnfinishedDraws.FinishAsync();
            await UnfinishedPurchases.FinishAsync();
            await RewardReceiveActions.ReceiveAllGiftsAsync(false, default);
            known = await GameApi.Instance.FetchUserInformation();
        });
        var all = Belongings.Of(Player);
        all["what others see"] = $"{known!.Nickname} {known.Thumbnail} {known.Level} {known.Title} {known.FriendCount}";
        return all;
    }

    static void Run(Func<Task> step) => Loop.Run(step());
}
