using Ostra.Desktop;
using Ostra.InGame.View.Piece;
using Ostra.UI;
using Shared.UI;

namespace Ostra.InGame;

/// <summary>Plays the first lessons as people do who try something else first. Each lesson must still reach its end, and then accept all moves.</summary>
[Trait("Kind", "sweep")]
public sealed class LessonPlayTests
{
    public enum Behaviour { Reads, SkipsAtOnce, SkipsAtTheEnd, LooksFirst, SwipesWrong, LooksAndSkips, Waits, Pauses }

    public static IEnumerable<TheoryDataRow<int, Behaviour>> Cases =>
        from stage in (int[])[1001, 1002, 1003] from behaviour in Enum.GetValues<Behaviour>() select new TheoryDataRow<int, Behaviour>(stage, behaviour);

    [Theory]
    [MemberData(nameof(Cases))]
    public void A_lesson_continues_whatever_the_player_does_first(int stage, Behaviour behaviour)
    {
        const int movesAfterLesson = 3;
        using var screen = new BattleScreen(stage);
        var freeMoves = 0;
        while (freeMoves < movesAfterLesson && !screen.IsOver)
        {
            Loop.RunFor(2);
            ReadMessages(behaviour);
            screen.Settle();
            TryOtherThings(screen, behaviour);
            var before = screen.Board.RemainingMoves.Value;
            MoveAsShown(screen);
            Assert.Equal(before - 1, screen.Board.RemainingMoves.Value);
            screen.Settle();
            if (screen.Board.Turn > 1 && !BattleScreen.HasLessonMessage) freeMoves++;
        }
        Assert.DoesNotContain(Log.Recent(), line => line.Kind == LogKind.Error);
    }

    static TutorialMessagePopup? Message => HeadlessGame.Find<TutorialMessagePopup>();

    /// <summary>Reads or skips the messages until one waits for a move, or none is left.</summary>
    static void ReadMessages(Behaviour behaviour)
    {
        for (var taps = 0; Message is { } message; taps++)
        {
            Assert.True(taps < 12, "the messages don't end");
            Loop.RunFor(.4f);
            var skips = behaviour == Behaviour.SkipsAtOnce || behaviour == Behaviour.SkipsAtTheEnd && message.WaitsForMove;
            if (skips) HeadlessGame.Tap<CommonButton>("_skipAllButton");
            else if (message.WaitsForMove) return;
            else HeadlessGame.TapAt(new(320, 700));
            Loop.RunFor(.4f);
        }
    }

    static void TryOtherThings(BattleScreen screen, Behaviour behaviour)
    {
        var highlighted = screen.View.PieceViews.Where(view => view.IsFocus).Select(view => view.Piece).ToList();
        switch (behaviour)
        {
            case Behaviour.LooksFirst or Behaviour.LooksAndSkips:
                foreach (var piece in highlighted)
                {
                    screen.Tap(piece.Cell);
                    Loop.RunFor(3);
                }
                if (behaviour == Behaviour.LooksAndSkips && Message is not null) HeadlessGame.Tap<CommonButton>("_skipAllButton");
                break;
            case Behaviour.SwipesWrong:
                foreach (var piece in highlighted.Where(piece => piece.Type != PieceType.CharaSkill)) SwipeWithoutMatch(screen, piece);
                break;
            case Behaviour.Waits: Loop.RunFor(30); break;
            case Behaviour.Pauses:
                App.Pause();
                App.Resume();
                HeadlessGame.WaitUntil("the game goes on", () => !LoadingScreen.Instance.IsShowing);
                HeadlessGame.Press(Key.Escape);
                HeadlessGame.Press(Key.Escape);
                break;
        }
        Loop.RunFor(1);
    }

    static void SwipeWithoutMatch(BattleScreen screen, PieceModel piece)
    {
        foreach (var direction in Enum.GetValues<SwipeDirection>())
        {
            if (screen.Board.IsMatchingSwap(piece.Cell, piece.Cell + direction.ToOffset(), screen.Board.Snapshot())) continue;
            screen.Drag(piece.Cell, direction);
            Loop.RunFor(1);
        }
    }

    /// <summary>Makes the move that the lesson shows or, without a lesson, the one that is suggested after a while.</summary>
    static void MoveAsShown(BattleScreen screen)
    {
        var isInLesson = Message is not null;
        if (!isInLesson) Loop.RunFor(8);
        foreach (var view in screen.View.PieceViews.Where(view => isInLesson ? view.IsFocus : view.Piece.IsSuggested.CurrentValue).ToList())
        {
            if (isInLesson && view is CharaPieceView) screen.Play(new(view.Piece.Cell, null));
            else TryToMove(screen, view.Piece, isInLesson);
            if (screen.Board.IsMoveInProgress) return;
        }
    }

    static void TryToMove(BattleScreen screen, PieceModel piece, bool isInLesson)
    {
        var board = screen.Board;
        var cell = piece.Cell;
        foreach (var direction in Enum.GetValues<SwipeDirection>())
        {
            var offset = direction.ToOffset();
            var isShown = isInLesson ? board.IsMatchingSwap(cell, cell + offset, board.Snapshot()) : piece.SuggestedStep == offset;
            if (!isShown) continue;
            screen.Drag(cell, direction);
            if (board.IsMoveInProgress) return;
        }
    }
}
