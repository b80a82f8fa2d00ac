using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>Opens the exchange for items that were collected in an event. The badge shows that the player has enough for something.</summary>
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
        // Skipping a stage collects items while the view is open.
        this.RefreshRegularly(Refresh);
    }

    static void Refresh() => EventBus.Instance.Publish(new RefreshExchangeEventAction());
}
