using System.Globalization;
using SharedOutGame.Lottery;

namespace Ostra.Stores;

/// <summary>Connects the lottery library to the game: its tables, dates and gift box.</summary>
public sealed partial class LotteryGameAdapter : LotteryDataSource, LotteryEnvironment, LotteryPublishListener
{
    static LotteryMasterContainer Master => DataContainers.Instance.Lottery;
    static UserDataStore Player => DataContainers.Instance.PlayerData;
    static RecordStore Store => RecordStore.Instance;

    public void InTransaction(Action changes) => Store.InTransaction(changes);

    public IReadOnlyList<PublishLimitMaster> PublishLimits => Master.LotteryPublishLimitList ?? [];
    public IReadOnlyList<LotteryEventMaster> LotteryEvents => Master.LotteryEventList ?? [];
    public IReadOnlyList<PublishCampaignMaster> PublishCampaigns => Master.LotteryPublishCampaignList ?? [];
    public IReadOnlyList<LotteryPrizeMaster> LotteryPrizes => Master.LotteryPrizesList ?? [];
    public IReadOnlyList<LotteryPrizeItemMaster> LotteryPrizeItems => Master.LotteryPrizeItemSetList ?? [];
    public IReadOnlyList<LotteryGradeMaster> LotteryGrades => Master.LotteryGradeList ?? [];
    public IReadOnlyList<LotteryOptionSetMaster> LotteryOptionSets => Master.LotteryOptionSetList ?? [];
    public IReadOnlyList<WinningConditionMaster> WinningConditions => Master.LotteryWinningConditionList ?? [];
    public IReadOnlyList<WinningNumberSetMaster> WinningNumberSets => Master.LotteryWinningNumberSetList ?? [];
    public IReadOnlyList<PartialMatchLogicMaster> PartialMatchLogics => Master.LotteryPartialMatchLogicList ?? [];
    public IReadOnlyList<PartialMatchDigitMaster> PartialMatchDigits => Master.LotteryPartialMatchDigitList ?? [];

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
    public void SaveLotteries(IReadOnlyList<LotteryRecord> records) =>
        Store.SaveList(records.Select(record => new PlayerLotteryRecord(record)).ToList());
    public void SavePossessionLotteries(IReadOnlyList<PossessionLotteryRecord> records) =>
        Store.SaveList(records.Select(record => new PlayerPossessionLotteryRecord(record)).ToList());
    public void SaveParticipatedLotteryEvents(IReadOnlyList<ParticipatedLotteryEventRecord> records) =>
        Store.SaveList(records.Select(record => new PlayerParticipatedLotteryEventRecord(record)).ToList());
    public void SaveWinningLotteries(IReadOnlyList<WinningLotteryRecord> records) =>
        Store.SaveList(records.Select(record => new PlayerWinningLotteryRecord(record)).ToList());

    public DateTime ParseDate(string text) => TimeUtility.Parse(text);
    public string FormatDate(DateTime date) => TimeUtility.FormatDate(date);

    public void OnPublished(int lotteryEventId, PublishCampaignInfo publishCampaign, IReadOnlyList<PossessionLotteryInfo> lotteries)
    {
        if (lotteries.Count == 0) return;
        Analytics.GetLottery((LotteryCampaign)publishCampaign.CampaignId, lotteries.Count);
        ActionLog.Send(ActionLogType.GetLottery, [.. lotteries.Select(ticket =>
            string.Create(CultureInfo.InvariantCulture,
                $" {lotteryEventId},{publishCampaign.CampaignId},{ticket.Lottery.LotterySet}_{ticket.Lottery.LotteryNumber}"))]);
    }
}
