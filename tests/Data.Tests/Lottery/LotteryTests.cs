using Shared.Utility;
using SharedOutGame.Lottery;

namespace Ostra.Data.Lotteries;

/// <summary>Tests the lottery library with the row classes of this game.</summary>
public sealed class LotteryTests : DataTest
{
    sealed class Source : LotteryDataSource, LotteryEnvironment
    {
        public List<(WinningGrade Grade, int Count)> Granted { get; } = [];
        public List<LotteryEventEntity> Events { get; } = [];
        public List<LotteryWinningConditionEntity> Conditions { get; } = [];
        public List<LotteryWinningNumberSetEntity> Numbers { get; } = [];
        public List<LotteryGradeEntity> Grades { get; } = [];
        public List<LotteryPrizesEntity> Prizes { get; } = [];
        public List<LotteryPublishLimitEntity> Limits { get; } = [];
        public List<LotteryPartialMatchLogicEntity> Logics { get; } = [];
        public List<LotteryPartialMatchDigitEntity> Digits { get; } = [];

        public IReadOnlyList<PublishLimitMaster> PublishLimits => Limits;
        public IReadOnlyList<LotteryEventMaster> LotteryEvents => Events;
        public IReadOnlyList<PublishCampaignMaster> PublishCampaigns =>
            [new LotteryPublishCampaignEntity { LotteryPublishCampaignId = 1, CampaignDisplayName = "c" }];
        public IReadOnlyList<LotteryPrizeMaster> LotteryPrizes => Prizes;
        public IReadOnlyList<LotteryPrizeItemMaster> LotteryPrizeItems => [];
        public IReadOnlyList<LotteryGradeMaster> LotteryGrades => Grades;
        public IReadOnlyList<LotteryOptionSetMaster> LotteryOptionSets => [];
        public IReadOnlyList<WinningConditionMaster> WinningConditions => Conditions;
        public IReadOnlyList<WinningNumberSetMaster> WinningNumberSets => Numbers;
        public IReadOnlyList<PartialMatchLogicMaster> PartialMatchLogics => Logics;
        public IReadOnlyList<PartialMatchDigitMaster> PartialMatchDigits => Digits;
        public IReadOnlyList<PublishLimitConfigRecord> PublishLimitConfigs => Player.PlayerPublishLimitConfigList;
        public IReadOnlyList<LotteryRecord> Lotteries => Player.PlayerLotteryList;
        public IReadOnlyList<PossessionLotteryRecord> PossessionLotteries => Player.PlayerPossessionLotteryList;
        public IReadOnlyList<ParticipatedLotteryEventRecord> ParticipatedLotteryEvents => Player.PlayerParticipatedLotteryEventList;
        public IReadOnlyList<WinningLotteryRecord> WinningLotteries => Player.PlayerWinningLotteryList;
        public int NextPublishLimitConfigId => Store.NextId<PlayerPublishLimitConfigRecord>();
        public int NextLotteryId => Store.NextId<PlayerLotteryRecord>();
        public int NextPossessionLotteryId => Store.NextId<PlayerPossessionLotteryRecord>();
        public int NextWinningLotteryId => Store.NextId<PlayerWinningLotteryRecord>();
        public int NextParticipatedLotteryEventId => Store.NextId<PlayerParticipatedLotteryEventRecord>();
        public void SavePublishLimitConfig(PublishLimitConfigRecord record) => Store.Save(new PlayerPublishLimitConfigRecord(record));
        public void SaveLotteries(IReadOnlyList<LotteryRecord> records) => Store.SaveList(records.Select(record => new PlayerLotteryRecord(record)).ToList());
        public void SavePossessionLotteries(IReadOnlyList<PossessionLotteryRecord> records) =>
            Store.SaveList(records.Select(record => new PlayerPossessionLotteryRecord(record)).ToList());
        public void SaveParticipatedLotteryEvents(IReadOnlyList<ParticipatedLotteryEventRecord> records) =>
            Store.SaveList(records.Select(record => new PlayerParticipatedLotteryEventRecord(record)).ToList());
        public void SaveWinningLotteries(IReadOnlyList<WinningLotteryRecord> records) =>
            Store.SaveList(records.Select(record => new PlayerWinningLotteryRecord(record)).ToList());

        public DateTime ParseDate(string text) => TimeUtility.Parse(text);
        public string FormatDate(DateTime date) => TimeUtility.FormatDate(date);
        public void InTransaction(Action changes) => Store.InTransaction(changes);
        public Task PresentWinningResultAsync(EventWinningResult result, CancellationToken cancellation) => Task.CompletedTask;
        public void GrantGradePrizes(LotteryEventInfo lotteryEvent, WinningGrade grade, IReadOnlyList<WinningLotteryInfo> winners) =>
            Granted.Add((grade, winners.Count));
    }

    readonly Source _source = new();

    public LotteryTests()
    {
        StartWithPorts();
        _source.Limits.AddRange(
            [new() { LotteryPublishLimitId = 1, PublishLimitQuantity = 5 }, new() { LotteryPublishLimitId = 2, PublishLimitQuantity = 11 }]);
        AddEvent(1);
    }

    void StartWithPorts()
    {
        Restart();
        Locator.Instance.Register<LotteryDataSource>(_source);
        Locator.Instance.Register<LotteryEnvironment>(_source);
    }

    void AddEvent(int id) => _source.Events.Add(new()
    {
        LotteryEventId = id, EventDisplayName = "Harbour draw", MaxSet = 999, MaxNumber = 9999, DefaultPublishLimitId = 1, LotteryPublishMaxLimit = 10,
        DistributionStartDateTime = "2026-1-1 0:00:00", DistributionEndDateTime = "2026-1-2 0:00:00",
        PresentationStartDateTime = "2026-1-3 0:00:00", PresentationEndDateTime = "2026-1-4 0:00:00",
    });

    void Win(WinningConditionLogicType type, params (int Set, int Number)[] drawn)
    {
        _source.Conditions.Add(new()
        {
            LotteryWinningConditionId = 1, WinningConditionLogicType = (int)type, WinningConditionLogicId = 1,
            LotteryWinningNumberSetId = 1, DisplayExplain = "",
        });
        _source.Numbers.AddRange(drawn.Select(pair =>
            new LotteryWinningNumberSetEntity { LotteryWinningNumberSetId = 1, LotterySet = pair.Set, LotteryNumber = pair.Number }));
        // The numbers of another draw, which win nothing in this one.
        _source.Numbers.Add(new() { LotteryWinningNumberSetId = 2, LotterySet = 4, LotteryNumber = 1 });
        _source.Grades.Add(new() { LotteryGradeId = 1, LotteryEventId = 1, LotteryWinningConditionId = 1, WinningGrade = 1, GradeDisplayName = "First" });
        _source.Prizes.Add(new() { LotteryPrizeId = 1, LotteryEventId = 1, LotteryGradeId = 1 });
    }

    static List<PossessionLottery> Give(int eventId, params (int Set, int Number)[] tickets)
    {
        var lotteryEvent = LotteryEventRepository.Get(eventId);
        var id = LotteryRepository.NextId();
        var held = PossessionLotteryRepository.NextId();
        var given = tickets.Select((ticket, i) => new PossessionLottery(
            held + i, new(id + i, lotteryEvent, ticket.Set, ticket.Number), PublishCampaignRepository.Get(1), new DateTime(2026, 1, 1, 12, 0, 0), "")).ToList();
        LotteryRepository.SaveAll(given.Select(ticket => ticket.Lottery));
        PossessionLotteryRepository.SaveAll(given);
        return given;
    }

    static string Numbers(IEnumerable<PossessionLottery> tickets) => string.Join(' ',
        tickets.Select(ticket => $"{ticket.Lottery.LotterySet.Value}-{ticket.Lottery.LotteryNumber.Value}"));

    [Theory]
    [InlineData(WinningConditionLogicType.SetAndNumberFullMatch, "3-1204")]
    [InlineData(WinningConditionLogicType.NumberFullMatch, "3-1204 5-1204 3-77")]
    [InlineData(WinningConditionLogicType.SetFullMatch, "3-1204 5-1204 3-77")]
    public void A_full_match_compares_the_set_the_number_or_both(WinningConditionLogicType type, string winners)
    {
        Win(type, (3, 1204), (5, 77));
        var tickets = Give(1, (3, 1204), (5, 1204), (3, 77), (4, 1));
        Assert.Equal(winners, Numbers(LotteryGradeRepository.GetByEvent(1)[0].WinningCondition.Judge(LotteryEventRepository.Get(1), tickets)));
    }

    [Theory]
    [InlineData(WinningConditionLogicType.NumberPartialMatch, LotteryPartialMatchDirectionType.Last, 2, "1-4 1-104 1-9904 13-1204")]
    [InlineData(WinningConditionLogicType.NumberPartialMatch, LotteryPartialMatchDirectionType.First, 2, "1-1240 1-1299 13-1204")]   // 0120 begins with 01
    public void A_partial_match_compares_some_digits(WinningConditionLogicType type, LotteryPartialMatchDirectionType direction, int digits, string winners)
    {
        Win(type, (13, 1204));
        _source.Logics.Add(new()
        {
            LotteryPartialMatchLogicId = 1, PartialMatchTargetType = 1, PartialMatchDirectionType = (int)direction, LotteryPartialMatchDigitId = 1,
        });
        _source.Digits.Add(new() { LotteryPartialMatchDigitId = 1, PartialMatchDigitCount = digits });
        var condition = WinningConditionRepository.Find(1)!;
        var tickets = Give(1, (1, 4), (1, 104), (1, 9904), (1, 1240), (1, 1299), (1, 120), (13, 1204));
        Assert.Equal(winners, Numbers(condition.Judge(LotteryEventRepository.Get(1), tickets)));
        Assert.Equal(digits, new WinningConditionInfo(condition).PartialMatch!.Digit);
    }

    [Fact]
    public void Tickets_survive_a_restart_and_are_told_apart_by_event()
    {
        AddEvent(2);
        Give(1, (1, 1), (1, 2));
        var other = Give(2, (1, 1));
        other[0].MarkValidated();
        PossessionLotteryRepository.SaveAll(other);
        StartWithPorts();
        Assert.Equal("1-1 1-2", Numbers(PossessionLotteryRepository.GetByEvent(1)));
        Assert.Equal("1-1 1-2", Numbers(PossessionLotteryRepository.GetUnvalidated()));
        Assert.Throws<InvalidOperationException>(() =>
        {
            Win(WinningConditionLogicType.SetFullMatch, (1, 1));
            WinningConditionRepository.Find(1)!.Judge(LotteryEventRepository.Get(1), PossessionLotteryRepository.GetByEvent(2));
        });
    }

    [Fact]
    public void A_winner_has_the_prize_of_its_grade()
    {
        Win(WinningConditionLogicType.SetFullMatch, (1, 1));
        var ticket = Give(1, (1, 1))[0].Lottery;
        var prize = LotteryPrizeRepository.Get(1, 1);
        WinningLotteryRepository.SaveAll([new(WinningLotteryRepository.NextId(), ticket, prize.LotteryGrade, prize)]);
        var winner = Assert.Single(WinningLotteryRepository.GetUngranted());
        Assert.Equal((1, 1), (winner.Lottery.EncodedNumber - 10000, winner.LotteryPrize.LotteryPrizeId));
        winner.MarkGranted();
        WinningLotteryRepository.SaveAll([winner]);
        Assert.Empty(WinningLotteryRepository.GetUngranted());
        Assert.Single(WinningLotteryRepository.GetByEvent(1));
    }

    [Fact]
    public void A_players_ticket_limit_cannot_exceed_that_of_the_event()
    {
        PublishLimitConfigRepository.Save(new(1, 1, PublishLimitRepository.Find(1)!));
        var config = PublishLimitConfigRepository.FindByEvent(1)!;
        Assert.Throws<LotteryDataMismatchException>(() => config.SetPublishLimit(PublishLimitRepository.Find(2)!));
        Assert.Equal(5, config.PublishLimit.LimitValue);
    }

    [Fact]
    public void Inconsistent_lottery_rows_throw()
    {
        Assert.Contains("LotteryEvent is not found. id:9", Assert.Throws<LotteryDataMismatchException>(() => LotteryRepository.GetByEvent(9)).Message);
        _source.Events[0].PresentationEndDateTime = "2026-1-2 0:00:00";
        Assert.Contains("StartAt is more than EndAt", Assert.Throws<LotteryInvalidValueException>(() => LotteryEventRepository.Get(1)).Message);
        Assert.Throws<LotteryInvalidValueException>(() => global::SharedOutGame.Lottery.Lottery.Decode(20000));
    }
}
