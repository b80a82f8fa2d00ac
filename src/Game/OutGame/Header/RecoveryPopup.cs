using Ostra.Stores;
using Ostra.UI;
using Shared.Audio;

namespace Ostra.OutGame.Header;

/// <summary>Something has run out, and there are two ways to more of it: for gems, or for watching a film.</summary>
public abstract class RecoveryPopup : BasePopup
{
    protected CommonTextButton _closeButton = null!, _coinButton = null!, _movieButton = null!, _skipMovieButton = null!, _guidelineButton = null!;
    protected Node _coinBalloon = null!, _movieBalloon = null!, _skipMovieBalloon = null!;
    protected Text _costFreeCoinText = null!, _costPaidCoinText = null!;
    readonly Subject<Unit> _onSpendCoin = new(), _onShowVideoAd = new();
    bool _isPaying;

    public Observable<Unit> OnSpendCoin => _onSpendCoin;
    public Observable<Unit> OnShowVideoAd => _onShowVideoAd;
    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;

    protected abstract SpendCurrencyAction Price { get; }

    /// <summary>The gems are paid.</summary>
    protected virtual void OnPaid() { }
    protected virtual void OnWatched() { }

    protected void Setup(string coinLabel, string movieLabel, bool canPay, bool mayWatch)
    {
        _coinButton.SetInteractable(canPay);
        _coinBalloon.Active = canPay;
        _movieButton.SetInteractable(mayWatch);
        _skipMovieButton.SetInteractable(mayWatch);
        _movieBalloon.Active = _skipMovieBalloon.Active = mayWatch;
        _skipMovieButton.Node.Active = false;
        Bind(_closeButton, PopupTexts.Close, "", Hide);
        Bind(_coinButton, coinLabel, SoundCatalogue.Se.Billing, () => Node.Run(PayAsync));
        Bind(_movieButton, movieLabel, SoundCatalogue.Se.Collect, () => Node.Run(WatchAsync));
        Bind(_skipMovieButton, LocalizedText.Get("skip-movie-button"), SoundCatalogue.Se.Collect, GrantVideoReward);
        _guidelineButton.SetSeEnabled(false);
        Bind(_guidelineButton, "", "", () => App.Open(CommonTexts.GetText("precautions_url")));
        var wallet = CurrencyWalletStore.Instance;
        wallet.FreeCoin.Subscribe(amount => _costFreeCoinText.Value = $"{amount:N0}").AddTo(this);
        wallet.Coin.Subscribe(amount => _costPaidCoinText.Value = $"{amount:N0}").AddTo(this);
        Show();

        void Bind(CommonTextButton button, string label, string sound, Action tapped)
        {
            button.Setup(label, sound);
            button.OnClickDefendChattering.Subscribe(_ => tapped()).AddTo(this);
        }
    }

    async Task PayAsync()
    {
        if (_isPaying) return;
        _isPaying = true;
        try
        {
            await EventBus.Instance.PublishAsync(Price, Node.Life);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            ErrorPopupUtility.ShowClosePopup(ErrorPopupTexts.DefaultErrorTitle, failure.Message);
            return;
        }
        finally
        {
            _isPaying = false;
        }
        _onSpendCoin.OnNext(Unit.Default);
        OnPaid();
    }

    async Task WatchAsync()
    {
        if (await RewardedVideoAd.TryShowAsync(Node.Life)) GrantVideoReward();
    }

    void GrantVideoReward()
    {
        _onShowVideoAd.OnNext(Unit.Default);
        OnWatched();
    }
}
