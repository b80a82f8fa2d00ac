using Ostra.Stores;
using Ostra.InGame.UI;
using Ostra.InGame.View;
using Ostra.InGame.View.Piece;

namespace Ostra.InGame.Tutorial;

/// <summary>
/// The tutorials of the first stages, and help pages about things that are new on a board. At the start of a turn, the voice
/// on the radio explains what matters now, while hands and arrows point at things and the pieces to move are highlighted.
/// </summary>
public sealed class InGameTutorialView : SimpleViewBase
{
    /// <summary>The turn number that stands for the result screen.</summary>
    public const int AfterStage = -1;
    static readonly int[] FirstStages = [1001, 1002, 1003];

    Node _tutorialArea = null!, _myCharaViewFirstTransform = null!, _targetPieceViewFirstTransform = null!;
    Node? _moveCountViewTransform;
    PuzzleView _puzzleView = null!;
    Camera _uiCamera = null!;

    readonly List<Node> _pointers = [];
    TutorialMessagePopup? _messagePopup;
    List<TutorialIngamePopupEntity> _helpPages = [];
    bool _showsTutorial;
    int _lastMoveCount = AfterStage;

    static BoardModel Board => BoardModel.Instance;

    public override void Setup()
    {
        Board.StageStarted.Subscribe(ApplyStageSetup).AddTo(this);
        Board.TurnEnded.Subscribe(Show).AddTo(this);
    }

    static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    public static bool HasTutorial(int stageId, int moveCount) => StepsOf(stageId, moveCount).Any();

    static IEnumerable<TutorialStep> StepsOf(int stageId, int moveCount) =>
        TutorialSteps.All.Where(step => step.StageId == stageId && step.MoveCount == moveCount);

    /// <summary>
    /// Selects what there is to explain. The first stages have a tutorial until they are cleared,
    /// others only once. Pages about things on the board come only if they are new to the player.
    /// </summary>
    void ApplyStageSetup(StageSetup setup)
    {
        var isFirst = FirstStages.Contains(setup.StageId);
        var hasTutorial = TutorialSteps.All.Any(step => step.StageId == setup.StageId);
        _showsTutorial = isFirst ? !StageAPI.IsStageCleared(setup.StageId) : hasTutorial && !IngameTutorialAPI.IsStageTutorialRead(setup.StageId);
        _helpPages = isFirst ? [] : FindNewPages(setup);
        if (_showsTutorial) IngameTutorialAPI.MarkStageTutorialRead(setup.StageId);
        foreach (var page in _helpPages) IngameTutorialAPI.MarkRead(page.TutorialId);
    }

    static List<TutorialIngamePopupEntity> FindNewPages(StageSetup setup)
    {
        var lessons = BoardLessons.Of(setup);
        return [.. IngameTutorialMasterAPI.GetTutorialEntities()
            .Where(page => IsAboutStage(page) && !IngameTutorialAPI.IsRead(page.TutorialId))
            .OrderBy(page => page.TutorialId).ThenBy(page => page.Phase)];

        bool IsAboutStage(TutorialIngamePopupEntity page) =>
            lessons.Contains(page.TutorialId) || page.StageId == setup.StageId && page.StageType == (int)setup.StageType;
    }

    public void Show(int moveCount)
    {
        if (!_showsTutorial && _helpPages.Count == 0) return;
        var setup = Board.Setup;
        List<TutorialStep> turn = _showsTutorial ? [.. StepsOf(setup.StageId, moveCount)] : [];
        var pages = _helpPages.FindAll(page => page.TurnCount == moveCount);
        if (pages.Count > 0) turn.Add(new TutorialPopupStep(setup.StageId, moveCount, () => [.. pages.Select(ToHelpPage)]));

        if (turn.OfType<TutorialTouchablePieceStep>().FirstOrDefault() is { } touchable)
            Publish(new SetTutorialPiecesMessage(PiecesAt(touchable.Cells)));
        if (moveCount != AfterStage && moveCount <= _lastMoveCount)
        {
            // The last swipe was invalid, so this is still the same turn. The hand
            // may still show the right one: the board must not suggest another.
            if (_messagePopup.IsAlive()) Publish(new SuggestMoveMessage(false, 0));
            return;
        }
        _lastMoveCount = moveCount;
        if (turn.Count == 0) return;
        Publish(new SuggestMoveMessage(false, 0));

        var messages = turn.OfType<TutorialMessageStep>()
            .Select(step => new TutorialMessage(LocalizedText.Get(step.MessageKey), step.IsBelow, step.Expression)).ToList();
        if (messages.Count == 0) End(turn);
        else Node.Run(async () =>
        {
            // Wait for skill pieces that are flying in, as the messages may be about them. After the stage, none will arrive.
            await Wait.Until(() => Board.IsMoveBonus || _puzzleView.PieceViews.OfType<CharaPieceView>().All(view => view.HasArrived), Node.Life);
            ShowMessages(turn, messages);
        });
    }

    static HelpPage ToHelpPage(TutorialIngamePopupEntity page) =>
        new(TutorialType.None, (TutorialContentType)page.Type, page.Phase, page.Title, page.Message, page.Path);

    /// <summary>Shows the messages, each with the hands and highlights that belong to it.</summary>
    void ShowMessages(List<TutorialStep> turn, List<TutorialMessage> messages)
    {
        var popup = _messagePopup = AppServices.PopupProvider.Provide<TutorialMessagePopup>();
        var hasMoved = false;
        popup.OnClose.Subscribe(_ =>
        {
            if (hasMoved) RemovePointers();
            else End(turn);
        }).AddTo(popup);
        popup.OnSkipped.Subscribe(_ => Run(turn.Where(step => step.RunOnSkip && step.Order > popup.CurrentShownMessageIndex.CurrentValue)))
            .AddTo(popup);
        popup.ForwardInput(HighlightedNodeAt);
        // Players who already make the move don't need the rest of the messages.
        Board.RemainingMoves.Skip(1).Subscribe(_ =>
        {
            hasMoved = true;
            popup.SkipAll();
        }).AddTo(popup);
        if (turn.Exists(step => step is TutorialHandStep))
        {
            popup.KeepUntilMoved();
            // If the player looks at the range of a skill, that ends the highlights. Bring them back when its markers are gone.
            PartyModel.Instance.IsSkillRangeVisible.Where(isShown => !isShown)
                .Subscribe(_ => Later.Call(0, HighlightAgain, popup.Node)).AddTo(popup);
        }
        Publish(new SkillRangeVisibleMessage(true));
        popup.CurrentShownMessageIndex.Subscribe(index => Run(turn.Where(step => step.Order == index))).AddTo(popup);
        popup.Setup(messages);

        void HighlightAgain()
        {
            if (hasMoved || PartyModel.Instance.IsSkillRangeVisible.CurrentValue) return;
            Publish(new SkillRangeVisibleMessage(true));
            Run(turn.OfType<TutorialFocusPieceStep>().Where(step => step.Order <= popup.CurrentShownMessageIndex.CurrentValue));
        }
    }

    static Node? HighlightedNodeAt(Vector2 at) => Array.Find(Input.NodesAt(at), IsHighlighted);

    static bool IsHighlighted(Node node)
    {
        if (node.Above<PieceView>() is { IsFocus: true }) return true;
        return node.Above<TutorialArrowPopup>() is not null && node.Above<Button>() is not null;
    }

    static List<int> PiecesAt(IReadOnlyCollection<BoardCell> cells) =>
        [.. Board.Pieces.Where(piece => cells.Contains(piece.Cell)).Select(piece => piece.Id)];

    void Run(IEnumerable<TutorialStep> steps)
    {
        foreach (var step in steps.ToList())
            switch (step)
            {
                case TutorialFocusPieceStep focus: Publish(new HighlightPiecesMessage(true, PiecesAt(focus.Cells))); break;
                case TutorialFocusEnemyStep focus: Publish(new HighlightEnemiesMessage(true, focus.EnemyNumbers)); break;
                case TutorialArrowToDeckStep:
                    Point("TutorialArrow", "Up", _uiCamera.ToScreen(_myCharaViewFirstTransform.Place.Position) + new Vector2(0, 90), turn: 180);
                    Publish(new HighlightCharactersMessage(true));
                    break;
                case TutorialArrowToTargetPieceStep:
                    Point("TutorialArrow", "Up", _uiCamera.ToScreen(_targetPieceViewFirstTransform.Place.Position) - new Vector2(0, 46));
                    Publish(new HighlightEnemiesMessage(true));
                    break;
                case TutorialArrowToMovesStep when _moveCountViewTransform is { } moves:
                    Publish(new ClearHighlightsMessage());
                    Point("TutorialArrow", "Up", _uiCamera.ToScreen(moves.Place.Position) - new Vector2(0, 62));
                    break;
                case TutorialHandStep hand: Point("TutorialHand", hand.ClipName, MiddleOf(hand.Cells)); break;
            }
    }

    Vector2 MiddleOf(IReadOnlyCollection<BoardCell> cells)
    {
        var views = _puzzleView.PieceViews.Where(view => cells.Contains(view.Piece.Cell));
        var places = views.Select(view => Camera.Main?.ToScreen(view.Place.Position) ?? default).ToList();
        return places.Count == 0 ? default : places.Aggregate(Vector2.Add) / places.Count;
    }

    /// <summary>Points at something, and removes any other pointer.</summary>
    void Point(string name, string clip, Vector2 screen, float turn = 0)
    {
        RemovePointers();
        if (ResourceLoader.LoadTemplate("Prefab/Common/Tutorial/" + name)?.Create(_tutorialArea) is not { } pointer) return;
        _pointers.Add(pointer);
        if (_tutorialArea.Box!.ToLocal(screen, _uiCamera, out var at)) pointer.Place.LocalPosition = new(at, 0);
        pointer.Place.LocalAngles = new(0, 0, turn);
        if (clip.Length > 0) pointer.Get<ClipPlayer>()?.Play(clip);
    }

    void RemovePointers()
    {
        foreach (var pointer in _pointers) pointer.Destroy();
        _pointers.Clear();
    }

    /// <summary>Ends the messages of a turn. Pieces that the player has to move stay highlighted, and the board suggests the move.</summary>
    void End(List<TutorialStep> turn)
    {
        RemovePointers();
        var hasFocus = turn.Exists(step => step is TutorialFocusPieceStep);
        if (!hasFocus || turn.Exists(step => step is TutorialAutoUnFocusStep))
        {
            Publish(new ClearHighlightsMessage());
            Publish(new SkillRangeVisibleMessage(false));
        }
        if (turn.OfType<TutorialPopupStep>().FirstOrDefault() is { } slides)
        {
            var popup = AppServices.PopupProvider.Provide<TutorialSlidePopup>();
            RaidClock.WaitFor(popup);
            popup.Setup(slides.Pages(), PopupTexts.Close);
        }
        Publish(new SuggestMoveMessage(true, 0));
    }
}
