/*
 * Offers the way on after a solved stage. `Setup` fills the texts, shows how many plays are left
 * and connects both buttons. The next-stage button leads straight to the next play, or first
 * through `NutsAdConfirmPopup` when the status asks for it. The local `Status` loads the limits
 * again for the current pass on each call, so the first display, a purchase and a click don't
 * share an outdated result.
 */
using System.Globalization;
using Ostra.Nuts.InGame.SortPuzzle.View;
using Shared.Audio;

namespace Ostra.Nuts.InGame;

/// <summary>Shown when a stage is solved: the player can go on with the next one or leave.</summary>
public sealed class NutsStageResultPopup : BasePopup
{
    CommonButton _nextStageButton = null!, _topButton = null!;
    Text _nextStageText = null!, _topText = null!, _description = null!, _adBalloonText = null!;
    Node _balloonField = null!;
    int _resultVoiceCount = 3;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => ButtonInputs.Empty;

    public void Setup(int miniGameId, int stageNumber)
    {
        var plays = new NutsPlayLimits(miniGameId, MiniGameType.Nuts);
        NutsPlayStatus Status()
        {
            plays.Load(GoldPass.IsActive);
            return plays.Status();
        }
        _nextStageText.Value = LocalizedText.Get("mini-nuts-go-to-next-stage-text");
        _topText.Value = LocalizedText.Get("mini-nuts-go-to-in-game-top-text");
        _description.Value = InGameUILayout.StageText(stageNumber);
        ShowPlays(Status());
        GoldPass.Bought.Subscribe(_ => ShowPlays(Status())).AddTo(this);
        _nextStageButton.OnClickGroupDefendChattering.Subscribe(_ =>
        {
            // Only the confirm popup's callback passes `isPaid: true`, so the next scene learns
            // that the player has watched an ad or has a pass.
            if (Status().ShowVipAppeal)
                NutsAdConfirmPopup.Open(miniGameId, NutsAdConfirmKind.Play, () => NutsAidStatus.Of(Status()), () => GoOn(isPaid: true));
            else GoOn(isPaid: false);
        }).AddTo(this);
        _topButton.OnClickGroupDefendChattering.Subscribe(_ =>
        {
            Hide();
            NutsNavigation.ToTop(miniGameId);
        }).AddTo(this);
        // The upper bound is exclusive, hence the + 1: with a count of 3 this draws 1, 2 or 3,
        // which D2 turns into "01", "02" or "03".
        NutsVoice.Say(string.Format(CultureInfo.InvariantCulture, SoundCatalogue.Voice.NutsResult,
            $"{Dice.Effects.Range(1, _resultVoiceCount + 1):D2}"));
        Setup(useDefaultButtonSE: true);

        void GoOn(bool isPaid)
        {
            Hide();
            NutsNavigation.ToPlay(miniGameId, isPaid);
        }
    }

    void ShowPlays(NutsPlayStatus status)
    {
        _nextStageButton.SetInteractable(status.CanPlay);
        _adBalloonText.Value = BalloonText(status);
        _balloonField.Active = _adBalloonText.Value.Length > 0;
    }

    static string BalloonText(NutsPlayStatus status)
    {
        // A used-up limit goes first, as no count is worth showing then. Otherwise the number is
        // the plays left today if the appeal is due, or those left before it.
        if (!status.CanPlay) return LocalizedText.Get("mini-nuts-daily-play-count-limit-text");
        return status.ShowVipAppeal
            ? LocalizedText.Format("mini-nuts-result-next-stage-ad-balloon-text", status.RemainingPlays)
            : LocalizedText.Format("mini-nuts-result-next-stage-balloon-text", status.PlaysBeforeAppeal);
    }
}
