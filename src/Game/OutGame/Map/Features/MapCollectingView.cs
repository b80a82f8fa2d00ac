using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>Shows what can currently be collected in stages, and how much of it is left for today. Hidden while there is nothing.</summary>
public sealed class MapCollectingView : Component
{
    /// <summary>Indexed by the player's pass: none, gold, platinum.</summary>
    List<Node> _vipStatusViewObjList = [];
    Image _collectingItemIconImage = null!;
    Text _collectingNameText = null!, _collectingDailyGetRemainingNumText = null!;
    Node _balloonObj = null!, _collectingDailyGetRemainingNumTextObj = null!, _collectingDailyGetLimitTextObj = null!, _notiObj = null!;
    Node? _goldEffectObj, _platinumEffectObj;
    CommonButton _collectingButton = null!;
    IDisposable? _subscriptions;

    public CommonButton CollectingButton => _collectingButton;

    /// <summary>Keeps the view up to date, and lets a tap open the collection.</summary>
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
        // With the platinum pass there is no daily limit.
        _balloonObj.Active = panel.VipStatus != CollectingVipStatus.Platinum;
        if (_goldEffectObj is not null) _goldEffectObj.Active = panel.VipStatus == CollectingVipStatus.Gold;
        if (_platinumEffectObj is not null) _platinumEffectObj.Active = panel.VipStatus == CollectingVipStatus.Platinum;

        _subscriptions?.Dispose();
        // Keep the numbers up to date: skipping a stage collects items while the view is open.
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
