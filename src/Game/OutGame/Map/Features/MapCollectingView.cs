using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>What can be found on the roads just now, and how much of it today. It hides while there is nothing.</summary>
public sealed class MapCollectingView : Component
{
    /// <summary>By the pass that the player has: none, gold, platinum.</summary>
    List<Node> _vipStatusViewObjList = [];
    Image _collectingItemIconImage = null!;
    Text _collectingNameText = null!, _collectingDailyGetRemainingNumText = null!;
    Node _balloonObj = null!, _collectingDailyGetRemainingNumTextObj = null!, _collectingDailyGetLimitTextObj = null!, _notiObj = null!;
    Node? _goldEffectObj, _platinumEffectObj;
    CommonButton _collectingButton = null!;
    IDisposable? _subscriptions;

    public CommonButton CollectingButton => _collectingButton;

    /// <summary>Shows what the store tells from now on, and leads to the finds.</summary>
    public void Follow()
    {
        CollectingButton.WhenTapped(() => SceneNavigator.ChangeScene(new CollectingSceneContext()));
        CollectingStore.Instance.VipPanelUpdated.Subscribe(panel =>
        {
            Node.Active = panel is not null;
            Setup(panel);
        }).AddTo(this);
    }

    public void Setup(CollectingVipPanel? panel)
    {
        if (panel is null) return;
        for (var i = 0; i < _vipStatusViewObjList.Count; i++) _vipStatusViewObjList[i].Active = i == (int)panel.VipStatus;
        _collectingItemIconImage.Sprite = panel.ItemSprite;
        _collectingNameText.Value = LocalizedText.Format("collecting-transition-button-text", panel.ItemName);
        // With the best pass there is no end to it.
        _balloonObj.Active = panel.VipStatus != CollectingVipStatus.Platinum;
        if (_goldEffectObj is not null) _goldEffectObj.Active = panel.VipStatus == CollectingVipStatus.Gold;
        if (_platinumEffectObj is not null) _platinumEffectObj.Active = panel.VipStatus == CollectingVipStatus.Platinum;

        _subscriptions?.Dispose();
        // Also while the view is there: a skipped road finds some, too.
        _subscriptions = Disposable.Combine(
            CollectingStore.Instance.TodayCollectedCount.Subscribe(found =>
            {
                _collectingDailyGetLimitTextObj.Active = found >= panel.DailyLimit;
                _collectingDailyGetRemainingNumTextObj.Active = found < panel.DailyLimit;
                _collectingDailyGetRemainingNumText.Value = $"{Math.Max(0, panel.DailyLimit - found)}";
            }),
            CollectingStore.Instance.HeldItemCount.Subscribe(held => EventBus.Instance.Publish(new CheckExchangeableAction(panel.ExchangeId, held))),
            ExchangeStore.Instance.HasExchangeableItem.Subscribe(isEnough => _notiObj.Active = isEnough)).AddTo(this);
    }
}
