using Ostra.Stores;

namespace Ostra.OutGame.Header;

/// <summary>Offers more attempts at a training stage. The code that opened the popup adds them, and closes the popup.</summary>
public sealed class TrainingStageConfirmPopup : RecoveryPopup
{
    Text _coinBalloonText = null!, _movieBalloonText = null!, _skipMovieBalloonText = null!;
    /// <summary>Shown when the player can't buy any more attempts with gems.</summary>
    Node _noCoinsLeft = null!;
    ChallengeRecoveryDTO _offer = null!;

    protected override SpendCurrencyAction Price => _offer.Price;
    protected override bool IsFreeByNow => DateAPI.IsChallengeRecoveryDue();
    protected override void OnReceived() { }

    public void Setup(ChallengeRecoveryDTO offer)
    {
        _offer = offer;
        _coinBalloonText.Value = $"{offer.CoinRecoveryLimit - offer.CoinRecoveriesUsed}";
        _movieBalloonText.Value = _skipMovieBalloonText.Value = $"{offer.MovieRecoveryLimit - offer.MovieRecoveriesUsed}";
        var canPay = offer.CoinRecoveriesUsed < offer.CoinRecoveryLimit;
        _noCoinsLeft.Active = !canPay;
        Setup(LocalizedText.Format("training-stage-confirm-popup-coin-button", offer.Price.SpendItems[0].Amount),
            LocalizedText.Get("training-stage-confirm-popup-movie-button"), canPay, offer.MovieRecoveriesUsed < offer.MovieRecoveryLimit);
    }
}
