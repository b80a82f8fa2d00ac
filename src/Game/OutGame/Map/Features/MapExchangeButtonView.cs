using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>Swaps what was collected in an event. The mark tells that there is enough for something.</summary>
public sealed class MapExchangeButtonView : Component
{
    CommonButton _exchangeButton = null!;
    Noti _exchangeNoti = null!;
    Image _iconImage = null!;

    public void Setup(int exchangeId, Sprite? icon)
    {
        if (icon is not null) _iconImage.Sprite = icon;
        _exchangeButton.WhenTapped(() => EventBus.Instance.Publish(new OpenExchangeAction(exchangeId)));
        ExchangeStore.Instance.CanExchangeEventItem.Subscribe(_exchangeNoti.SetNoti).AddTo(this);
        Refresh();
        // A road that is skipped brings some, too.
        this.RefreshRegularly(Refresh);
    }

    static void Refresh() => EventBus.Instance.Publish(new RefreshExchangeEventAction());
}
