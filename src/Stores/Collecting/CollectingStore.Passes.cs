namespace Ostra.Stores;

/// <summary>The passes of the event, and what its screen shows.</summary>
partial class CollectingStore
{
    void ReloadVipState()
    {
        var history = CollectingAPI.GetVipPassHistoryOf(CurrentEvent!.CollectingId);
        VipStatus = history.Select(row => (CollectingVipStatus)row.PurchaseCollectingVipPass).DefaultIfEmpty().Max();
        VipPassRow = PassRow(CurrentEvent.CollectingId, VipStatus);
    }

    static CollectingVipTypeDetailEntity? PassRow(int collectingId, CollectingVipStatus status) =>
        CollectingMasterAPI.GetCollectingVipPassEntity(collectingId, (VipPassType)status);

    /// <summary>Publishes what the screen shows; null if the event is over, so that the screen closes.</summary>
    public void PublishCollectingModel()
    {
        LastViewModel = null;
        if (CurrentEvent is { } current)
        {
            var (name, text) = Words(current);
            LastViewModel = new(current, VipPassRow, current.ExchangeId, VipStatus, BuildVipOffer(current), name, text);
        }
        CollectingUpdated.Publish(LastViewModel);
    }

    static CollectingVipOffer? BuildVipOffer(CollectingBaseEntity current)
    {
        var gold = Price(CollectingVipStatus.Gold);
        var platinum = Price(CollectingVipStatus.Platinum);
        if (gold == 0 || platinum == 0) return null;
        return new(current.CollectingId, current.CollectingName, current.CollectingTargetText, Has(CollectingVipStatus.Gold),
            Has(CollectingVipStatus.Platinum), gold, platinum, TimeUtility.FormatDateTime(current.StartDate),
            TimeUtility.IsFarOff(TimeUtility.SecondsUntil(current.EndDate)) ? "" : TimeUtility.FormatDateTime(current.EndDate));

        int Price(CollectingVipStatus status) => PassRow(current.CollectingId, status) is { } pass ? IapProductAPI.GetPrice(pass.IapId) : 0;
        bool Has(CollectingVipStatus status) => CollectingAPI.HasVipPass(current.CollectingId, status);
    }

    void PublishVipPanel()
    {
        if (CurrentEvent is not { } current)
        {
            VipPanelUpdated.Publish(null);
            return;
        }
        var (name, text) = Words(current);
        VipPanelUpdated.Publish(new(VipStatus, DailyLimit, ResourceLoader.LoadCollectingItemSprite(current.ResourceId), name, text,
            current.ExchangeId));
    }

    /// <summary>Gives the player the pass and everything that comes with it in one transaction. Does nothing if they already have it.</summary>
    internal void OnGrantVipPass(GrantCollectingVipPassAction action)
    {
        var (collectingId, status) = action;
        if (CollectingAPI.GetVipPassHistoryOf(collectingId).Exists(row => row.PurchaseCollectingVipPass == (int)status)) return;
        var items = PassRow(collectingId, status) is { } pass ? IapProductAPI.GetProductItems(pass.IapId) : [];
        var route = new RewardRouteKey(RewardRoute.CollectingVipPassReward, collectingId);
        // The backend credits gems and tickets with the purchase itself.
        var rewards = items.FindAll(item => item.Type is not (ItemType.CollectingVipGoldPass or ItemType.CollectingVipPlatinumPass)
            && !RewardEntryFactory.IsServerCurrency(item.Type));
        RecordStore.Instance.InTransaction(() =>
        {
            CollectingAPI.AddVipPassPurchase(collectingId, status);
            ItemAcquisitionActions.NotifyAcquired(rewards, route);
        });
        if (CurrentEvent is not { } current || current.CollectingId != collectingId)
        {
            EventEndedOnPurchase.Publish();
            return;
        }
        VipPassPurchased.Publish((current.CollectingName, status));
        ReloadVipState();
        PublishCollectingModel();
    }

    public void ApplyVipPass(int collectingId, CollectingVipStatus status)
    {
        CollectingAPI.AddVipPassPurchase(collectingId, status);
        if (CurrentEvent is null) return;
        ReloadVipState();
        PublishVipPanel();
    }
}
