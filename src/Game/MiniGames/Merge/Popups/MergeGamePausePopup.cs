namespace Ostra.Merge.InGame;

public sealed class MergeGamePausePopup : ClosePopup
{
    const string Texts = "mini-merge-in-game-pause-popup-";

    Text _titleText = null!, _retryText = null!, _goToMiniGameTopText = null!;
    CommonButton _retryButton = null!, _goToMiniGameTopButton = null!;

    protected override void OnCreate() => TakesEnter = true;

    /// <summary>It stays until another scene has come.</summary>
    public void Setup(int miniGameId)
    {
        (_titleText.Value, _retryText.Value, _goToMiniGameTopText.Value) =
            (LocalizedText.Get(Texts + "title"), LocalizedText.Get(Texts + "retry-text"), LocalizedText.Get(Texts + "go-to-mini-game-top-text"));
        _retryButton.OnClickOnce.Subscribe(_ => MergeRoads.ToPlay(miniGameId)).AddTo(this);
        _goToMiniGameTopButton.OnClickOnce.Subscribe(_ => MergeRoads.ToTop(miniGameId)).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }
}
