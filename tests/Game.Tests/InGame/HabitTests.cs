using Ostra.Desktop;
using Ostra.InGame.Simulation;
using Ostra.InGame.UI;
using Ostra.InGame.View;
using Ostra.UI;
using Shared.Audio;

namespace Ostra.InGame;

/// <summary>Plays the same moves several times. Whatever the player does while the board is busy, the result must be the same.</summary>
[Trait("Kind", "sweep")]
public sealed class HabitTests
{
    const int Moves = 5;

    public enum Habit { Watches, Taps, SkipsAShot, SkipsABurst, LeavesTheWindow, OpensTheMenu }

    /// <summary>The state after each move, and what is left when the result is shown.</summary>
    sealed record Course(string Turns, long Score, string Rewards, string Sounds, bool IsDark);

    [Theory]
    [InlineData(StageType.Normal, 1005)]
    [InlineData(StageType.Normal, 1014)]
    [InlineData(StageType.Training, 210001)]
    [InlineData(StageType.Marathon, 110)]
    [InlineData(StageType.Special, 301002)]
    [InlineData(StageType.Idle, 40)]
    public void Skipping_tapping_or_pausing_does_not_change_the_result_of_a_stage(StageType type, int stage)
    {
        var watched = Ride(type, stage, Habit.Watches);
        Assert.All(Enum.GetValues<Habit>(), habit => Assert.Equal(watched, Ride(type, stage, habit)));
    }

    static Course Ride(StageType type, int stage, Habit habit)
    {
        using var screen = new BattleScreen(type == StageType.Normal ? stage : 1005,
            enter: type == StageType.Normal ? null : () => new(new StageKey(type, stage, EventId: 1, Level: 1), "1"));
        HeadlessGame.WaitUntil("the boss has come", () => HeadlessGame.Find<BossAppearScreenEffectView>() is null);
        screen.Settle();
        var player = new RandomPlayer(stage);
        var turns = "";
        var score = 0L;
        screen.Board.FinalScore.Subscribe(result => score = result.Score);
        for (var move = 1; move <= Moves; move++)
        {
            if (move == Moves) Weaken();
            var frames = 0;
            screen.Play(player.Choose(screen.Board));
            HeadlessGame.WaitUntil("the board is at rest", () =>
            {
                Do(habit, screen, frames++);
                return move == Moves ? score > 0 : screen.CanPlay && !LoadingScreen.Instance.IsShowing;
            });
            turns += $"{screen.Board.RemainingMoves.Value} {ScoreModel.Instance.Score.CurrentValue} {Dice.Shared.State}\n";
        }
        Loop.RunFor(5);
        return new(turns, score, string.Join(", ", StageSession.Instance.Rewards.Select(reward => $"{reward.ItemDto.Type} {reward.ItemDto.Amount}")),
            string.Join(", ", new[] { "BGM", "BGM_BGS1", "BGM_BGS2" }.Where(AudioMixerOperator.Instance.IsPlaying)),
            PartyModel.Instance.IsSkillRangeVisible.CurrentValue);
    }

    /// <summary>Leaves the enemies without health or targets, so that the next move wins.</summary>
    static void Weaken()
    {
        foreach (var enemy in EnemySide.Current.Enemies.CurrentValue)
        {
            foreach (var target in enemy.Targets) target.AddCount(-target.Remaining.CurrentValue);
            enemy.SetHpValue(0);
        }
    }

    static void Do(Habit habit, BattleScreen screen, int frame)
    {
        var isMeant = habit switch
        {
            Habit.SkipsAShot => screen.Board.IsMoveBonus && HeadlessGame.Find<MoveEffectView>() is not null,
            Habit.SkipsABurst => screen.Board.IsMoveBonus && screen.Board.RemainingMoves.Value == 0 && screen.View.PieceViews.Any(view => view.IsDeleting),
            Habit.LeavesTheWindow => frame < 60 && frame % 15 == 0 && !LoadingScreen.Instance.IsShowing,
            _ => frame % 15 == 0,
        };
        if (!isMeant || habit == Habit.Watches) return;
        if (habit == Habit.LeavesTheWindow)
        {
            App.Pause();
            App.Resume();
        }
        else if (habit == Habit.OpensTheMenu)
        {
            HeadlessGame.Press(Key.Escape);
            HeadlessGame.Find<InGameOptionPopup>()?.HideImmediately();
        }
        else HeadlessGame.TapAt(new(320, 200 + frame % 700));
    }
}
