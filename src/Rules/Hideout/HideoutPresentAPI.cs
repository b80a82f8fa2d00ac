namespace Ostra;

/// <summary>The couriers in the hideout have a present from time to time.</summary>
public static class HideoutPresentAPI
{
    static HideoutMasterContainer Rows => DataContainers.Instance.Hideout;
    /// <summary>If no present is scheduled, schedules the first one for now. Only <see cref="SetNextPublishTime"/> saves the schedule.</summary>
    public static void InitializePresentPublish() =>
        Player.PlayerHideoutCharacterPresentPublish ??= new() { Id = 1, NextPublishAt = TimeUtility.FormatDate(TimeUtility.Now) };

    public static PresentPublishSchedule GetNextPublishTime()
    {
        InitializePresentPublish();
        return new(TimeUtility.Parse(Player.PlayerHideoutCharacterPresentPublish!.NextPublishAt));
    }

    public static void SetNextPublishTime(PresentPublishSchedule schedule)
    {
        InitializePresentPublish();
        Store.Change(Player.PlayerHideoutCharacterPresentPublish,
            publish => publish.NextPublishAt = TimeUtility.FormatDate(schedule.NextPublishAt));
    }

    public static CharacterPresentPublishEntity? GetCurrentPublish() => Rows.CharacterPresentPublishList?.Find(row => row.IsOpen());

    /// <summary>Returns the intervals from which the time until the next present is drawn, or null while there are no presents.</summary>
    public static List<WeightedIntervalEntry>? GetPublishIntervals()
    {
        if (GetCurrentPublish() is not { } publish) return null;
        var intervals = Rows.CharacterPresentIntervalList.OrEmpty().Where(row => row.IntervalSetId == publish.IntervalSetId);
        return [.. intervals.Select(row => new WeightedIntervalEntry(row.TargetId, row.Weight, TimeSpan.FromSeconds(row.Interval)))];
    }

    public static List<ValidatedWeightedItemEntry> GetItemPool(int itemPoolSetId) =>
    [
        .. Rows.CharacterPresentItemPoolList.OrEmpty().Where(row => row.ItemPoolSetId == itemPoolSetId)
            .Select(row => new ValidatedWeightedItemEntry(ItemAmountConverter.FromRewardRow(row), row.TargetId, row.Weight, row.ValidateId)),
    ];

    /// <summary>Returns the emotes that couriers can show when they are tapped.</summary>
    public static List<WeightedEmoteEntry> GetEmotePool() =>
        [.. Rows.CharacterEmotePoolList.OrEmpty().Select(row => new WeightedEmoteEntry(row.EmoteId, row.SeName, row.TargetId, row.Weight))];

    /// <summary>Stores whether a pack with a courier's voices has been offered.</summary>
    public static void SetPackAppealed(int packId, bool isAppealed)
    {
        var status = Player.PlayerHideoutPackAppealStatusList.Find(row => row.PackId == packId)
            ?? new() { Id = Store.NextId<PlayerHideoutPackAppealStatusRecord>(), PackId = packId };
        Store.Change(status, row => row.IsAppealed = isAppealed);
    }
}

/// <summary>The gifts that come from other players' likes.</summary>
public static class HideoutSocialLotteryAPI
{
    static HideoutMasterContainer Rows => DataContainers.Instance.Hideout;

    public static SocialGiftPublishEntity? GetCurrentLottery() => Rows.SocialGiftPublishList?.Find(row => row.IsOpen());

    public static List<GradedRewardDto> GetLotteryItemPool(int itemPoolSetId) =>
    [
        .. Rows.SocialGiftItemPoolList.OrEmpty().Where(row => row.ItemPoolSetId == itemPoolSetId)
            .Select(row => new GradedRewardDto(ItemAmountConverter.FromRewardRow(row), row.TargetId, row.Weight, row.ValidateId, (RewardGrade)row.StagingId)),
    ];
}
