using Shared.Utility;
using SharedOutGame.Lottery;

namespace Ostra.Services;

public sealed class AnalyticsTests : RulesTest
{
    readonly Service _service = new();

    public AnalyticsTests()
    {
        Locator.Instance.Register<IAnalyticsService>(_service);
        Locator.Instance.Register<IAttributionService>(_service);
    }

    public static TheoryData<Action, string> Moments => new()
    {
        { () => Analytics.StageClear(42, StageType.Training), "InGame:StageClear:Training:000042" },
        { () => Analytics.LapClear(CountryType.America, 2), "InGame:LapClear:America:2" },
        { () => Analytics.PlayGacha(12345, GachaPlayKind.TenTimes), "PlayGacha:12345:TenTimes" },
        { () => Analytics.GetTradeTicket(RewardRoute.LoginBonus, "abc", 2), "GetTradeTicket:abc:2:LoginBonus" },
        { () => Analytics.GetLottery(LotteryCampaign.AdReward, 3), "GetLottery:AdReward 3" },
        { () => Analytics.WinningLotteryGrade(WinningGrade.Second, 1), "WinningLotteryGrade:Second 1" },
        { () => Analytics.MiniGamePlay(3, 0), "MiniGame:Play:3" },
        { () => Analytics.MiniGamePlay(3, 50), "MiniGame:Play:3:0000_0050" },
        { () => Analytics.MiniGamePlay(3, 120), "MiniGame:Play:3:0100_0150" },
        { () => Analytics.MiniGameStageClear(3, 3000), "MiniGame:StageClear:3:2950_3000" },
        { () => Analytics.MiniGameStageClear(3, 3001), "MiniGame:StageClear:3:3000_" },
        { () => Analytics.MiniGameStageClear(3, -1), "MiniGame:StageClear:3:0000_0001" },
    };

    [Theory, MemberData(nameof(Moments))]
    public void Each_event_is_reported_under_its_name(Action moment, string expected)
    {
        moment();
        Assert.Equal([expected], _service.Sent);
    }

    [Fact]
    public void Campaigns_only_get_the_events_that_they_ask_for()
    {
        Master.Outgame.AdjustList = [Row(4, 10, "tenth"), Row(4, 10, "second"), Row(5, 10, "rank"), Row(3, 8, "gems"), Row(7, 8, "pack")];
        Analytics.TrackCharacterCount(9);
        Analytics.TrackCharacterCount(10);
        Analytics.TrackStorePurchase(new(480, "JPY", "t1"), 8);
        Analytics.TrackStorePurchase(new(120, "JPY", "t2"), 9);
        Analytics.OapPurchase("w1", 980, 8);
        Analytics.OapPurchase("w2", 980, 9);
        Assert.Equal(
        [
            "tenth   ", "bought   ", "gems t1 480 JPY", "bought   ", "Pack:OapPurchase:Currency:0008",
            "bought   ", "pack w1 980 JPY", "Pack:OapPurchase:Currency:0009",
        ], _service.Sent);

        static AdjustEntity Row(int kind, int value, string token) => new() { TargetEventId = kind, Value = value, AdjustEventId = token };
    }

    [Fact]
    public void Tutorial_steps_are_counted_once_for_each_player()
    {
        Analytics.Tutorial(TutorialAnalyticsStep.Complete);
        Assert.Equal(["ready1 ready1  ", "Tutorial:Complete"], _service.Sent);
        Assert.Throws<ArgumentOutOfRangeException>(() => Analytics.Tutorial(TutorialAnalyticsStep.None));
    }

    [Fact]
    public void A_failing_analytics_service_does_not_disturb_the_game()
    {
        _service.IsBroken = true;
        Analytics.AreaComplete(1);
        Analytics.SetAttributionEnabled(false);
        Assert.False(Analytics.IsAttributionEnabled());
    }

    sealed class Service : IAnalyticsService, IAttributionService
    {
        public List<string> Sent { get; } = [];
        public bool IsBroken { get; set; }

        public void Start(string userId) { }
        public void Start(string appToken, bool isForChildren) { }
        public void SendDesignEvent(string id, float? value) => Add(value is null ? id : $"{id} {value}");
        public void Track(AttributionEvent reached) => Add($"{reached.Token} {reached.TransactionId} {reached.Revenue} {reached.Currency}");
        public Task<bool> IsEnabledAsync() => IsBroken ? throw new InvalidOperationException() : Task.FromResult(true);
        public void SetEnabled(bool enabled) => Add($"{enabled}");

        void Add(string line)
        {
            if (IsBroken) throw new InvalidOperationException();
            Sent.Add(line);
        }
    }
}
