namespace Ostra.Merge.InGame;

public sealed class MergeGamePausePopup : ClosePopup
{
    const string Texts = "mini-merge-in-game-pause-popup-";

    Text _titleText = null!, _retryText = null!, _goToMiniGameTopText = null!;
    CommonButton _retryButton = null!, _goToMiniGameTopButton = null!;

    protected override void OnCreate() => TakesEnter = true;

    /// <summary>When the player leaves the game, the popup stays open until the next scene has replaced this one.</summary>
    public void Setup(int miniGameId)
    {
        _titleText.Value = LocalizedText.Get(Texts + "title");
        _retryText.Value = LocalizedText.Get(Texts + "retry-text");
        _goToMiniGameTopText.Value = LocalizedText.Get(Texts + "go-to-mini-game-top-text");
        GiveUp(_retryButton, () => MergeNavigation.ToPlay(miniGameId));
        GiveUp(_goToMiniGameTopButton, () => MergeNavigation.ToTop(miniGameId));
        Setup(useDefaultButtonSE: true);
    }

    /// <summary>Asks before it leaves a game with a score, because only a game that was played to its end counts.</summary>
    static void GiveUp(CommonButton button, Action leave) => button.WhenTapped(() =>
    {
        if (MergeGameModel.Instance.Score.CurrentValue == 0) leave();
        else Notices.Ask(PopupTexts.Confirm, LocalizedText.Get(Texts + "give-up-text"), leave);
    });
}
