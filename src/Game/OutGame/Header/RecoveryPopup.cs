using Ostra.OutGame.Event;
using Shared.Audio;

namespace Ostra.OutGame.Header;

/// <summary>Offers more stamina, attempts or speed-ups, either for gems or for watching a video ad.</summary>
public abstract class RecoveryPopup : GemOfferPopup
{
    protected CommonTextButton _movieButton = null!, _skipMovieButton = null!;
    protected Node _coinBalloon = null!, _movieBalloon = null!, _skipMovieBalloon = null!;
    /// <summary>Shown when no ads are left for today, instead of the balloon that belongs to the ad button.</summary>
    Node _noMovieLeft = null!;
    readonly Subject<Unit> _onSpendCoin = new(), _onShowVideoAd = new();

    public Observable<Unit> OnSpendCoin => _onSpendCoin;
    public Observable<Unit> OnShowVideoAd => _onShowVideoAd;

    /// <summary>Throws if the popup is gone, since its opener can't hand over the goods then. The payment is kept for the next time.</summary>
    protected override void OnPaid()
    {
        if (!this.IsAlive()) throw new OperationCanceledException();
        _onSpendCoin.OnNext(Unit.Default);
    }

    protected virtual void OnWatched() => _onShowVideoAd.OnNext(Unit.Default);
    protected virtual Task<bool> ShowAdAsync() => RewardedVideoAd.TryShowAsync(Node.Life);

    protected void Setup(string coinLabel, string movieLabel, bool canPay, bool mayWatch)
    {
        _coinButton.SetInteractable(canPay);
        _coinBalloon.Active = canPay;
        _movieButton.SetInteractable(mayWatch);
        _skipMovieButton.SetInteractable(mayWatch);
        _noMovieLeft.Active = !mayWatch;
        RewardAdButtons.Bind(_movieButton, _skipMovieButton, this, isFree =>
        {
            _movieBalloon.Active = mayWatch && !isFree;
            _skipMovieBalloon.Active = mayWatch && isFree;
        });
        Bind(_movieButton, movieLabel, SoundCatalogue.Se.Collect, () => Node.Run(WatchAsync));
        Bind(_skipMovieButton, LocalizedText.Get("skip-movie-button"), SoundCatalogue.Se.Collect, OnWatched);
        Setup(coinLabel);
    }

    async Task WatchAsync()
    {
        if (HideIfOver()) return;
        if (IsFreeByNow || await ShowAdAsync()) OnWatched();
    }
}
