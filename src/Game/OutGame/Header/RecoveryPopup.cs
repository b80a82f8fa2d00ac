using Ostra.OutGame.Event;
using Shared.Audio;

namespace Ostra.OutGame.Header;

/// <summary>Something has run out, and there are two ways to more of it: for gems, or for watching a film.</summary>
public abstract class RecoveryPopup : GemOfferPopup
{
    protected CommonTextButton _movieButton = null!, _skipMovieButton = null!;
    protected Node _coinBalloon = null!, _movieBalloon = null!, _skipMovieBalloon = null!;
    /// <summary>Where the balloon was as long as there were films left today.</summary>
    Node _noMovieLeft = null!;
    readonly Subject<Unit> _onSpendCoin = new(), _onShowVideoAd = new();

    public Observable<Unit> OnSpendCoin => _onSpendCoin;
    public Observable<Unit> OnShowVideoAd => _onShowVideoAd;

    /// <summary>Whoever gives it has to be there still. Otherwise it stays paid until the next time.</summary>
    protected override void OnPaid()
    {
        if (!this.IsAlive()) throw new OperationCanceledException();
        _onSpendCoin.OnNext(Unit.Default);
    }

    protected virtual void OnWatched() => _onShowVideoAd.OnNext(Unit.Default);
    protected virtual Task<bool> ShowFilmAsync() => RewardedVideoAd.TryShowAsync(Node.Life);

    protected void Setup(string coinLabel, string movieLabel, bool canPay, bool mayWatch)
    {
        _coinButton.SetInteractable(canPay);
        _coinBalloon.Active = canPay;
        _movieButton.SetInteractable(mayWatch);
        _skipMovieButton.SetInteractable(mayWatch);
        _noMovieLeft.Active = !mayWatch;
        FilmOffer.Bind(_movieButton, _skipMovieButton, this,
            isFree => (_movieBalloon.Active, _skipMovieBalloon.Active) = (mayWatch && !isFree, mayWatch && isFree));
        Bind(_movieButton, movieLabel, SoundCatalogue.Se.Collect, () => Node.Run(WatchAsync));
        Bind(_skipMovieButton, LocalizedText.Get("skip-movie-button"), SoundCatalogue.Se.Collect, OnWatched);
        Setup(coinLabel);
    }

    async Task WatchAsync()
    {
        if (HideIfOver()) return;
        if (IsFreeByNow || await ShowFilmAsync()) OnWatched();
    }
}
