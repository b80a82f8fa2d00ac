
namespace Ostra.Merge.InGame;

/// <summary>The result of a game. The player can start a new one or leave.</summary>
public sealed class MergeGameResultPopup : BasePopup
{
    const string Texts = "mini-merge-in-game-result-popup-";

    Text _titleText = null!, _retryText = null!, _goToMiniGameTopText = null!, _description = null!, _scoreText = null!;
    CommonButton _retryButton = null!, _goToMiniGameTopButton = null!;
    List<Node> _bestScoreUpdateGroup = [];

    public override IButtonInput YesButtonInput => _retryButton;
    public override IButtonInput CloseButtonInput => _goToMiniGameTopButton;

    protected override void OnCreate() => TakesEnter = true;

    public void Setup(MergeResultDto result)
    {
        _titleText.Value = LocalizedText.Get("nini-merge-in-game-result-popup-title");
        _retryText.Value = LocalizedText.Get(Texts + "retry-text");
        _goToMiniGameTopText.Value = LocalizedText.Get(Texts + "go-to-mini-game-top-text");
        _scoreText.Value = $"{result.CurrentScore:N0}";
        if (result.IsBestScoreUpdated) _description.Value = LocalizedText.Get("merge-game-result-popup-setup-description");
        foreach (var node in _bestScoreUpdateGroup) node.Active = result.IsBestScoreUpdated;
        Node.Run(EnableButtonsLaterAsync);
        _retryButton.OnClickOnce.Subscribe(_ => MergeNavigation.ToPlay(result.MiniGameId)).AddTo(this);
        _goToMiniGameTopButton.OnClickOnce.Subscribe(_ => MergeNavigation.ToTop(result.MiniGameId)).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    /// <summary>Enables the buttons only after a moment. Otherwise, a player who is busy dropping pieces would close the popup before seeing it.</summary>
    async Task EnableButtonsLaterAsync()
    {
        _retryButton.SetEnabled(false);
        _goToMiniGameTopButton.SetEnabled(false);
        await Wait.Seconds(1.2f, Node.Life);
        _retryButton.SetEnabled(true);
        _goToMiniGameTopButton.SetEnabled(true);
    }
}
