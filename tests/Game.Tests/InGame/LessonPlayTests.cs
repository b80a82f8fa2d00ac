using Ostra.Desktop;
using Ostra.InGame.View.Piece;
using Ostra.UI;
using Shared.UI;

namespace Ostra.InGame;

/// <summary>Plays the first lessons as people do who try something else first. Each lesson must still reach its end, and then accept all moves.</summary>
[Trait("Kind", "sweep")]
public sealed class LessonPlayTests
{
    public enum Habit { Reads, SkipsAtOnce, SkipsAtTheEnd, LooksFirst, SwipesWrong, LooksAndSkips, Waits, Pauses }

    public static IEnumerable<TheoryDataRow<int, Habit>> Ways =>
        from stage in (int[])[1001, 1002, 1003] from habit in Enum.GetValues<Habit>() select new TheoryDataRow<int, Habit>(stage, habit);

    [Theory]
    [MemberData(nameof(Ways))]
    public void A_lesson_continues_whatever_the_player_does_first(int stage, Habit habit)
    {
        using var screen = new BattleScreen(stage);
        // Three more moves, without a lesson.
        for (var free = 0; free < 3 && !screen.IsOver; free += screen.Board.Turn > 1 && !BattleScreen.IsTaught ? 1 : 0)
        {
            Loop.RunFor(2);
            Hear(habit);
            screen.Settle();
            Do(screen, habit);
            var before = screen.Board.RemainingMoves.Value;
            MoveAsShown(screen);
            Assert.Equal(before - 1, screen.Board.RemainingMoves.Value);
            screen.Settle();
        }
        Assert.DoesNotContain(Log.Recent(), line => line.Kind == LogKind.Error);
    }

    static TutorialMessagePopup? Words => HeadlessGame.Find<TutorialMessagePopup>();

    /// <summary>Reads or skips the messages until one waits for a move, or none is left.</summary>
    static void Hear(Habit habit)
    {
        for (var taps = 0; Words is { } words; taps++)
        {
            Assert.True(taps < 12, "the messages don't end");
            Loop.RunFor(.4f);
            if (habit == Habit.SkipsAtOnce || words.WaitsForMove && habit == Habit.SkipsAtTheEnd) HeadlessGame.Tap<CommonButton>("_skipAllButton");
            else if (words.WaitsForMove) return;
            else HeadlessGame.TapAt(new(320, 700));
            Loop.RunFor(.4f);
        }
    }

    static void Do(BattleScreen screen, Habit habit)
    {
        var lit = screen.View.PieceViews.Where(view => view.IsFocus).ToList();
        switch (habit)
        {
            case Habit.LooksFirst or Habit.LooksAndSkips:
                foreach (var piece in lit)
                {
                    screen.Tap(piece.Piece.Cell);
                    Loop.RunFor(3);
                }
                if (habit == Habit.LooksAndSkips && Words is not null) HeadlessGame.Tap<CommonButton>("_skipAllButton");
                break;
            case Habit.SwipesWrong:
                foreach (var piece in lit.Where(piece => piece.Piece.Type != PieceType.CharaSkill))
                    foreach (var way in Enum.GetValues<SwipeDirection>())
                        if (!screen.Board.IsMatchingSwap(piece.Piece.Cell, piece.Piece.Cell + way.ToOffset(), screen.Board.Snapshot()))
                        {
                            screen.Drag(piece.Piece.Cell, way);
                            Loop.RunFor(1);
                        }
                break;
            case Habit.Waits: Loop.RunFor(30); break;
            case Habit.Pauses:
                App.Pause();
                App.Resume();
                HeadlessGame.WaitUntil("the game goes on", () => !LoadingScreen.Instance.IsShowing);
                HeadlessGame.Press(Key.Escape);
                HeadlessGame.Press(Key.Escape);
                break;
        }
        Loop.RunFor(1);
    }

    /// <summary>Makes the move that the lesson shows or, without a lesson, the one that is suggested after a while.</summary>
    static void MoveAsShown(BattleScreen screen)
    {
        var board = screen.Board;
        var isHandThere = Words is not null;
        if (!isHandThere) Loop.RunFor(8);
        foreach (var view in screen.View.PieceViews.Where(view => isHandThere ? view.IsFocus : view.Piece.IsSuggested.CurrentValue).ToList())
        {
            var cell = view.Piece.Cell;
            if (view is CharaPieceView && isHandThere) screen.Play(new(cell, null));
            else
                foreach (var way in Enum.GetValues<SwipeDirection>())
                    if (isHandThere ? board.IsMatchingSwap(cell, cell + way.ToOffset(), board.Snapshot()) : view.Piece.SuggestedStep == way.ToOffset())
                    {
                        screen.Drag(cell, way);
                        if (board.IsMoveInProgress) return;
                    }
            if (board.IsMoveInProgress) return;
        }
    }
}
