namespace Ostra.Stores;

partial class GiftBoxStore
{
    public IReadOnlyList<GiftBoxCellData> BuildList(GiftBoxTab tab)
    {
        var now = TimeUtility.NowSeconds;
        var cells = new List<GiftBoxCellData>();
        List<PlayerGiftBoxRecord> gifts = [];
        if (tab == GiftBoxTab.Received) gifts = GiftBoxAPI.GetReceivedHistory();
        if (tab == GiftBoxTab.Unreceived)
        {
            gifts = ReceivableEntries();
            Count(gifts);
            if (DateAPI.IsGiftBoxAdDue()) cells.Add(new(GiftBoxCellKind.MovieAd, CanWatchAd: true));
            if (IsOfferWallOpen()) cells.Add(new(GiftBoxCellKind.OfferWall, Item: RewardLookup.BuildDisplayRecord(ItemType.FreeCoin, 0)));
        }
        cells.AddRange(gifts.Select(gift => Describe(gift, now)));
        return cells;
    }

    static GiftBoxCellData Describe(PlayerGiftBoxRecord gift, long now)
    {
        var item = new ItemAmount((ItemType)gift.ItemType, gift.Amount, gift.OptionalId);
        var kind = gift.IsReceived ? GiftBoxCellKind.Received : GiftBoxCellKind.Unreceived;
        var remaining = TimeUtility.RemainingTimeText(gift.LimitTime - now);
        var receivedAt = gift.IsReceived ? TimeUtility.FormatDateTime(gift.ReceiveAt) : "";
        var (canCollect, note) = gift.IsReceived ? (false, "") : Explain(gift);
        return new(kind, gift.Id, DisplayDetail(item), gift.Amount, DisplayName(item), gift.Description,
            TimeUtility.FormatDateTime(gift.PresentAt), remaining, gift.IsReceived, receivedAt)
        { CanCollect = canCollect, Note = note };
    }

    static bool IsOfferWallOpen()
    {
        if (OfferWallAPI.GetSettingEntity() is not { CanShow: true } wall) return false;
        return wall.ClearStageId == 0 || StageAPI.IsStageCleared(wall.ClearStageId);
    }

    /// <summary>Returns whether the gift can be collected. The note says why it can't, or what the player gets instead of it.</summary>
    static (bool CanCollect, string Note) Explain(PlayerGiftBoxRecord gift)
    {
        var (leaving, gets) = Open(gift);
        if (leaving > 0)
            return (true, gets.Type == (ItemType)gift.ItemType ? ""
                : LocalizedText.Format("gift-box-cell-view-instead", $"{gets.Amount:N0}", DisplayName(gets)));
        return (false, LocalizedText.Get("gift-box-cell-view-wait-" + (ItemType)gift.ItemType switch
        {
            ItemType.Lottery => "raffle",
            ItemType.GoldPass or ItemType.PlatinumPass => "pass",
            ItemType.PremiumPlayerPass => "level",
            ItemType.TrainingBoost => "boost",
            ItemType.CollectingItem => "day",
            _ => "full",
        }));
    }

    static int Id(ItemAmount item) => (item with { OptionId = KeyOption(item) }).Id;
    public static string DisplayName(ItemAmount item) => RewardLookup.GetName(item.Type, Id(item));
    public static ThumbnailDto DisplayDetail(ItemAmount item) => RewardLookup.BuildDisplayRecord(item.Type, Id(item));

    /// <summary>Describes an item for the list of what the player has just received.</summary>
    public static RewardItemDto Received(ItemAmount item) => new(DisplayDetail(item), item.Amount, DisplayName(item), LimitBreaksOf(item));

    /// <summary>How many of the received copies have raised a limit. The very first copy doesn't.</summary>
    internal static int LimitBreaksOf(ItemAmount item)
    {
        var count = item.Type switch
        {
            ItemType.Character => CharacterAPI.Find(Id(item))?.LimitBreakCount,
            ItemType.SupportCard => SupportCardAPI.Get(Id(item))?.LimitBreakCount,
            _ => null,
        } ?? 0;
        if (count < 1) return 0;
        return count >= item.Amount ? item.Amount : item.Amount - 1;
    }

    async void OnAdReward(GiftBoxAdRewardAction action)
    {
        try
        {
            await ReceiveAdRewardAsync();
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            ErrorPopupUtility.ShowClosePopup(ErrorPopupTexts.AdRewardErrorTitle, ErrorPopupTexts.AdRewardErrorDescription);
        }
    }

    /// <summary>Gives the player the reward for watching an ad, once a day.</summary>
    public Task ReceiveAdRewardAsync() => _draws.RunAsync(async () =>
    {
        if (!DateAPI.IsGiftBoxAdDue()) return;
        // If the reward can't be given, draw another one, this time without gems, which the backend might refuse.
        if (!await TryAdRewardAsync(ItemType.None)) await TryAdRewardAsync(ItemType.FreeCoin);
    });

    async Task<bool> TryAdRewardAsync(ItemType excluded)
    {
        if (WeightedPick.PickOne(GiftBoxAdRewardAPI.GetCandidates(excluded), row => row.Weight) is not { } drawn) return false;
        var validateId = GiftBoxAdRewardAPI.FindByTarget(drawn.TargetId)?.ServerValidateId ?? 0;
        var reward = RewardEntryFactory.Create(drawn.Item, new(RewardRoute.GiftBoxAdReward, drawn.TargetId), validateId,
            item => RewardKeyFactory.ForGiftBoxAdReward(drawn.TargetId, item));
        try
        {
            // The ad only counts together with its reward.
            await PurchaseTransaction.DeliverAsync(DateAPI.StampGiftBoxAd, [reward]);
        }
        catch (GiftBoxFallbackException waiting)
        {
            TabList.Publish(BuildList(GiftBoxTab.Unreceived));
            await waiting.ShowAsync();
            return true;
        }
        catch (Exception refused) when (excluded == ItemType.None)
        {
            Log.Warning($"reward for an ad not given: {refused.Message}");
            return false;
        }
        Analytics.PresentBoxWatchAds();
        ReceivedItems.Publish([new(DisplayDetail(drawn.Item), drawn.Item.Amount, DisplayName(drawn.Item))]);
        TabList.Publish(BuildList(GiftBoxTab.Unreceived));
        return true;
    }
}
