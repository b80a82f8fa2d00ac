/*
 * Plays a new player's start through the real window, from the title through the story and first
 * stage to the map, then starts the program again with the same data. The test waits for one
 * milestone after another, and GoOn runs between the checks. GoOn asks Next, on the game's thread,
 * what the screen needs, then sends that tap, drag or text from the test's thread. Next decides
 * from what is visible at that moment, so no fixed script of screens is needed, and a step that
 * had no effect is simply tried again.
 */
using System.Numerics;
using Ostra;
using Ostra.InGame;
using Ostra.InGame.Simulation;
using Ostra.InGame.UI;
using Ostra.InGame.View;
using Ostra.OutGame.LoginBonus;
using Ostra.OutGame.Map;
using Ostra.OutGame.Story;
using Ostra.OutGame.Title;
using Ostra.OutGame.UI.Popup;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Window.Tests;

/// <summary>Plays the first minutes of a new player.</summary>
public sealed class FirstSessionTests
{
    const int FirstStage = 1001;

    readonly CarefulPlayer _mind = new(seed: 1);
    /// <summary>
    /// Steps already photographed, so that a repeated step doesn't take its picture again.
    /// </summary>
    readonly HashSet<string> _seen = [];

    [Fact]
    public void A_new_player_comes_to_the_map_clears_the_first_stage_and_is_back_on_the_map_at_the_next_start()
    {
        using var data = new DataFolder();
        // The inner block ends the first run, and with it the game's thread, before a second
        // program opens the same data folder.
        using (var game = new GameThread(data.Path))
        {
            game.WaitUntil("the title waits for a tap", () => game.Ask(() => Find<BootViewSetting>() is { TapBlocker.Active: false }));
            game.Player.Picture("title").Dispose();
            game.Player.Click(320, 300);
            game.WaitUntil("the map is there", () => game.Ask(IsMapOpen), () => GoOn(game));
            game.Player.Picture("map").Dispose();
            game.WaitUntil("the stage has started", () => game.Ask(IsBoardOpen), () => GoOn(game));
            game.Player.Picture("stage").Dispose();
            game.WaitUntil("the stage is cleared", () => game.Ask(() => Find<ResultView>() is not null), () => GoOn(game));
            game.WaitUntil("the player is back on the map", () => game.Ask(IsMapOpen), () => GoOn(game));
            Assert.True(game.Ask(() => StageAPI.IsStageCleared(FirstStage)));
            game.Player.Picture("map-again").Dispose();
            Assert.Equal(0, game.Close());
        }

        using var next = new GameProcess(data.Path);
        // This program runs in another process and can't be asked for its state, so its log has to
        // show that the map is up. The repeated click gets past the title.
        next.WaitUntil("the map is there again",
            () => next.LogText.Contains("complete PublishSetupAsync Ostra.Map", StringComparison.Ordinal), () => next.Player.Click(320, 300));
        next.Player.Picture("next-start").Dispose();
        Assert.Equal(0, next.Close());
    }

    /// <summary>One tap or move, as the screen asks for it.</summary>
    void GoOn(GameThread game)
    {
        var (what, from, to) = game.Ask(Next);
        // Nothing to do yet, for instance during an animation. The caller's wait asks again after
        // a short pause.
        if (from is not { } start) return;
        // The step's name is also the picture's file name, so it must be valid as one.
        if (_seen.Add(what)) game.Player.Picture(what).Dispose();
        if (to is { } end) game.Player.Drag(start.X, start.Y, end.X, end.Y);
        else game.Player.Click(start.X, start.Y);
        // The click before this has put the focus in the field. Once it holds "Pip" its text is no
        // longer empty, so Next passes on to the cases below.
        if (what == "name") game.Player.Type("Pip");
    }

    (string What, Vector2? From, Vector2? To) Next()
    {
        // The order of the cases matters, as several of these can be on screen at once. What lies
        // on top or blocks the rest comes first; the board and the map come last.
        if (Find<StorySelectCellView>() is { } answer) return ("answer", MiddleOf(answer), null);
        if (Find<OstraLoginBonusPopup>() is not null) return ("calendar", new(320, 560), null);
        if (Find<StoryMessageView>() is not null) return ("story", new(320, 200), null);
        if (Find<LanguageChoicePopup>() is not null) return ("language", MiddleOf(Find<CommonButton>("_buttonEnglish")), null);
        if (Find<TutorialMessagePopup>() is { } lesson) return lesson.WaitsForMove ? Move() : ("lesson", new(320, 700), null);
        if (Find<TextField>() is { Text: "" } field) return ("name", MiddleOf(field), null);
        // Any other popup is answered by its own button, or else by one found under the name
        // "_yesButton". The type's name serves as the step's name.
        if (TopPopup() is { } popup)
            return (popup.GetType().Name, MiddleOf(AnswerOf(popup) ?? Find<CommonButton>("_yesButton")), null);
        if (Find<ResultView>() is not null) return ("result", MiddleOf(Find<CommonButton>("_nextButton")), null);
        if (IsBoardOpen()) return Move();
        // IsMapOpen has already made sure that the field view and its MapView exist, so neither
        // can be null here.
        if (IsMapOpen() && Find<MapFieldView>()!.MapView!.Nodes.FirstOrDefault(node => node.StageId == FirstStage) is Component spot)
            return ("spot", Camera.Main!.ToScreen(spot.Place.Position), null);
        return default;
    }

    (string, Vector2?, Vector2?) Move()
    {
        var board = BoardModel.Instance;
        var view = Find<PuzzleView>()!;
        // Moves only while the board accepts input and every piece is at rest. Otherwise the empty
        // result makes GoOn wait.
        if (!board.IsInputEnabled || board.BoardState.CurrentValue != PieceState.Stay || view.PieceViews.Any(piece => piece.IsMoving)) return default;
        var move = _mind.Choose(board);
        if (!CanTouch(move.Cell)) move = LitMove();
        // With a direction this is a drag from the cell to its neighbour. Without one the last
        // value is null, and GoOn taps the cell.
        return ("move", ScreenOf(move.Cell), move.Direction is { } direction ? ScreenOf(move.Cell + direction.ToOffset()) : null);

        // A lesson darkens everything but the pieces that it is about.
        Move LitMove()
        {
            // Searches one snapshot for the first swap that makes a match and starts from a
            // movable, touchable piece. If there is none, the move chosen before is kept.
            var grid = board.Snapshot();
            foreach (var piece in grid.Cells)
                foreach (var direction in Enum.GetValues<SwipeDirection>())
                    if (piece is { CanMove: true } && CanTouch(piece.Cell)
                        && board.IsMatchingSwap(piece.Cell, piece.Cell + direction.ToOffset(), grid)) return new(piece.Cell, direction);
            return move;
        }

        // Without a lesson popup, the topmost node at the cell's position must exist and not be
        // the shade. With one, the piece on the cell must be in focus.
        bool CanTouch(BoardCell cell) => Find<TutorialMessagePopup>() is null ? Input.NodeAt(ScreenOf(cell)) is { Name: not "FocusShade" }
            : view.PieceViews.Any(piece => piece.Piece.Cell == cell && piece.IsFocus);
        Vector2 ScreenOf(BoardCell cell) => Camera.Main!.ToScreen(view.Place.ToWorld(BoardSpace.At(cell)));
    }

    /// <summary>The button that answers a popup: yes if there is one, but no to a booster, which costs an ad.</summary>
    static CommonButton? AnswerOf(BasePopup popup)
    {
        // An arrow points at a copy of what is to be tapped.
        if (popup is TutorialArrowPopup) return popup.Node.Below<CommonButton>();
        IButtonInput?[] answers = popup is BoosterPopup ? [popup.CloseButtonInput] : [popup.YesButtonInput, popup.CloseButtonInput];
        // Takes the first active button in the order of the list. OfType drops nulls and inputs
        // that aren't a CommonButton, so the result can be null.
        return answers.OfType<CommonButton>().FirstOrDefault(button => button.Node.IsActive);
    }

    /// <summary>
    /// A popup above the map counts as not open, so the waits for the map last until GoOn has
    /// answered every popup.
    /// </summary>
    static bool IsMapOpen() => Find<ScrollArea>() is { Enabled: true } && Find<MapFieldView>()?.MapView is not null && !PopupProvider.Instance.HasPopup;

    /// <summary>
    /// Comparing with true turns the null of a missing view into false.
    /// </summary>
    static bool IsBoardOpen() => Find<PuzzleView>()?.PieceViews.Any() == true;

    /// <summary>
    /// Null for a missing or inactive target, which makes GoOn skip the round instead of clicking
    /// on nothing.
    /// </summary>
    static Vector2? MiddleOf(Component? target) => target is { Node.IsActive: true } ? target.Box.MiddleOnScreen : null;
}
