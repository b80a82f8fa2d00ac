using Ostra.Stores;

namespace Ostra.Merge.InGame;

/// <summary>Shows the score, the next piece, and the popups before and after a game.</summary>
public sealed class MiniMergeInGameUIView : SimpleViewBase
{
    CameraBlurView _blurCamera = null!;
    Image _nextPieceImage = null!;
    Text _currentScoreText = null!, _bestScoreText = null!;
    CommonButton _pauseButton = null!, _helpButton = null!;
    List<Image> _pieceEvolutionList = [];
    TutorialPopupView _tutorial = null!;

    static MergeGameModel Model => MergeGameModel.Instance;

    public override void Setup()
    {
        _blurCamera.Enabled = true;
        _bestScoreText.Value = $"{Model.BestScore:N0}";
        foreach (var (i, image) in _pieceEvolutionList.Index()) image.Sprite = SpriteOf(i + 1);
        Model.Score.Subscribe(score => _currentScoreText.Value = $"{score:N0}").AddTo(this);
        Model.NextSize.Where(size => size > 0).Subscribe(size => _nextPieceImage.Sprite = SpriteOf(size)).AddTo(this);
        Model.GameStarted.Take(1).Subscribe(_ => Node.Run(StartAsync)).AddTo(this);
        Model.GameFinished.Subscribe(result => Node.Run(() => FinishAsync(result))).AddTo(this);
        _pauseButton.WhenTapped(Pause);
        _helpButton.WhenTapped(Help);
        _tutorial.OnClose.Subscribe(_ => Set(MergeGameState.Play)).AddTo(this);
    }

    static void Set(MergeGameState state) => EventBus.Instance.Publish(new MergeGameStateMessage(state));

    static Sprite? SpriteOf(int size) => ResourceLoader.LoadMergeGameSprite(MiniMergePieceView.SpriteNameOf(Model.MiniGameId, size));

    async Task StartAsync()
    {
        await AppServices.PopupProvider.Provide<MergeGameStartPopup>().ShowAsync();
        _blurCamera.Enabled = false;
    }

    void Pause()
    {
        if (!Model.IsPlaying) return;
        Set(MergeGameState.Pause);
        var popup = AppServices.PopupProvider.Provide<MergeGamePausePopup>();
        popup.CloseButtonInput.OnClickOnce.Subscribe(_ => Set(MergeGameState.Play)).AddTo(popup);
        popup.Setup(Model.MiniGameId);
    }

    void Help()
    {
        if (!Model.IsPlaying) return;
        Set(MergeGameState.Pause);
        TutorialStore.Instance.ShowHelpPages(TutorialType.MiniMerge);
    }

    async Task FinishAsync(MergeResultDto result)
    {
        _blurCamera.Enabled = true;
        await AppServices.PopupProvider.Provide<MergeGameFinishPopup>().ShowAsync();
        AppServices.PopupProvider.Provide<MergeGameResultPopup>().Setup(result);
    }
}
