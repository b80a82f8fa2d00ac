using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Header;

/// <summary>Sells something for gems. If anything fails after the payment, buying the same again delivers it without another payment.</summary>
public abstract class GemOfferPopup : BasePopup
{
    protected CommonTextButton _closeButton = null!, _coinButton = null!, _guidelineButton = null!;
    protected Text _costFreeCoinText = null!, _costPaidCoinText = null!;
    bool _isPaying;

    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;

    protected abstract SpendCurrencyAction Price { get; }

    /// <summary>Whether a new day has begun since the popup was opened, so that the player gets this for free.</summary>
    protected virtual bool IsFreeByNow => false;

    /// <summary>Whether the offer isn't needed any more. The popup then closes without a payment.</summary>
    protected virtual bool IsOver => false;

    /// <summary>Gives what was paid for.</summary>
    protected abstract void OnPaid();

    /// <summary>Called when the player has received what they paid for.</summary>
    protected virtual void OnReceived() => Hide();

    protected void Setup(string coinLabel)
    {
        Bind(_closeButton, PopupTexts.Close, "", Hide);
        Bind(_coinButton, coinLabel, SoundCatalogue.Se.Billing, () => Node.Run(PayAsync));
        _guidelineButton.SetSeEnabled(false);
        Bind(_guidelineButton, "", "", () => InfoPages.Open(CommonTexts.GetText("precautions_url")));
        var wallet = CurrencyWalletStore.Instance;
        wallet.FreeCoin.Subscribe(amount => _costFreeCoinText.Value = $"{amount:N0}").AddTo(this);
        wallet.Coin.Subscribe(amount => _costPaidCoinText.Value = $"{amount:N0}").AddTo(this);
        Show();
    }

    protected void Bind(CommonTextButton button, string label, string sound, Action tapped)
    {
        button.Setup(label, sound);
        button.WhenTapped(tapped);
    }

    protected bool HideIfOver()
    {
        if (!IsOver) return false;
        Hide();
        return true;
    }

    async Task PayAsync()
    {
        if (_isPaying || HideIfOver()) return;
        if (IsFreeByNow)
        {
            OnPaid();
            OnReceived();
            return;
        }
        var price = Price;
        if (!PurchaseTransaction.CanBuy(price))
        {
            // Gems are sold by the header, which isn't loaded during a battle.
            if (SceneNavigator.IsSceneLoaded(SceneNames.OutGameHeader)) EventBus.Instance.Publish(new OpenCurrencyPurchaseAction());
            else Notices.TellWithClose(LocalizedText.Get("continue-screen-effect-view-not-enough-coin-popup-title"),
                LocalizedText.Get("shop-item-buy-confirm-popup-not-purchasable"));
            return;
        }
        _isPaying = true;
        try
        {
            await PurchaseTransaction.BuyAsync(price, OnPaid, []);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            // A failure that the player has seen already gets no second popup: the first one may lead back to the title.
            if (failure is not IGameException { IsShown: true })
                ErrorPopupUtility.ShowClosePopup(ErrorPopupTexts.DefaultErrorTitle, failure.Message);
            return;
        }
        finally
        {
            _isPaying = false;
        }
        if (this.IsAlive()) OnReceived();
    }
}
