/*
 * Lets the player gain the offered skill piece either by watching a rewarded ad or, with a pass
 * that skips ads, by a plain tap. Setup fills the popup, wires the buttons and shows it; the pass
 * subscription decides which of the two buttons is visible. Both ways meet in Succeed, which tells
 * the subscribers and closes.
 */
using Ostra.InGame.View;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.InGame.UI;

/// <summary>Offers a skill piece at the start for watching an ad. Some passes make the ad unnecessary.</summary>
public sealed class BoosterPopup : BasePopup
{
    CommonButton _rewardAdButton = null!, _skipRewardAdButton = null!, _backButton = null!, _informationButton = null!;
    ColorLayer _skillPiece = null!;
    Image _face = null!;
    /// <summary>
    /// Fires for a skipped ad as well as for a watched one. The back button closes the popup
    /// without firing it, so silence means the offer was declined.
    /// </summary>
    readonly Subject<Unit> _onSuccessShowAd = new();

    public override IButtonInput YesButtonInput => _rewardAdButton;
    public override IButtonInput CloseButtonInput => _backButton;
    public Observable<Unit> OnSuccessShowAd => _onSuccessShowAd;

    /// <param name="helper">The courier whose skill piece is offered.</param>
    public void Setup(PartyCharacterModel helper)
    {
        _skillPiece.Show(helper.Color);
        _face.Sprite = ResourceLoader.LoadCharacterThumbSprite(helper.CharacterUniqId, "default");
        // A pass may begin or end while the player thinks.
        VipPassStore.Instance.Passes.Subscribe(passes => ApplyPassBenefit((passes ?? new()).EnableSkipCm)).AddTo(this);
        _rewardAdButton.Setup(SoundCatalogue.Se.Collect);
        _skipRewardAdButton.Setup(SoundCatalogue.Se.Collect);
        _backButton.Setup(SoundCatalogue.Se.Close);
        _backButton.SetSeEnabled(false);
        _rewardAdButton.WhenTapped(() => Node.Run(async () =>
        {
            // A false result neither notifies anyone nor hides the popup, so the player can still
            // choose.
            if (await RewardedVideoAd.TryShowAsync(Node.Life)) Succeed();
        }));
        _skipRewardAdButton.OnClickOnce.Subscribe(_ => Succeed()).AddTo(this);
        _backButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        _informationButton.WhenTapped(() => Notices.TellWithClose(PopupTexts.Confirm, LocalizedText.Get("booster-popup-information-popup-content"),
            LocalizedText.Get("const-button-back")));
        Show();
        Analytics.BoosterChanceDisplay();
    }

    /// <summary>
    /// The two flags are opposites, so exactly one of the buttons is active after each call.
    /// </summary>
    void ApplyPassBenefit(bool skipsAd)
    {
        _skipRewardAdButton.Node.Active = skipsAd;
        _rewardAdButton.Node.Active = !skipsAd;
    }

    /// <summary>
    /// Subscribers are notified before Hide, so they run while the popup is still open.
    /// </summary>
    void Succeed()
    {
        _onSuccessShowAd.OnNext(Unit.Default);
        Analytics.BoosterChanceWatchAds();
        Hide();
    }
}
