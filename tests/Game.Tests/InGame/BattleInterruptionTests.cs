using Ostra.Desktop;
using Ostra.InGame.Simulation;
using Ostra.InGame.UI;
using Ostra.InGame.View;
using Ostra.UI;
using Shared.Audio;

namespace Ostra.InGame;

/// <summary>Plays the same moves several times. Whatever the player does while the board is busy, the result must be the same.</summary>
[Trait("Kind", "sweep")]
public sealed class BattleInterruptionTests
{
    const int Moves = 5;

    public enum Interruption { None, Tap, SkipOfAShot, SkipOfABurst, OtherWindow, Menu }

    /// <summary>The state after each move, and what is left when the result is shown.</summary>
    sealed record Outcome(string Turns, long Score, string Rewards, string Sounds, bool IsDark);

    [Theory]
    [InlineData(StageType.Normal, 1005)]
    [InlineData(StageType.Normal, 1014)]
    [InlineData(StageType.Training, 210001)]
    [InlineData(StageType.Marathon, 110)]
    [InlineData(StageType.Special, 301002)]
    [InlineData(StageType.Idle, 40)]
    public void Skipping_tapping_or_pausing_does_not_change_the_result_of_a_stage(StageType type, int stage)
    {
        var undisturbed = Play(type, stage, Interruption.None);
        Assert.All(Enum.GetValues<Interruption>(), interruption => Assert.Equal(undisturbed, Play(type, stage, interruption)));
    }

    static Outcome Play(StageType type, int stage, Interruption interruption)
    {
        using var screen = type == StageType.Normal ? new BattleScreen(stage)
            : new BattleScreen(enter: () => new(new StageKey(type, stage, EventId: 1, Level: 1), "1"));
        HeadlessGame.WaitUntil("the boss has come", () => HeadlessGame.Find<BossAppearScreenEffectView>() is null);
        screen.Settle();
        var player = new RandomPlayer(stage);
        var turns = "";
        var score = 0L;
        screen.Board.FinalScore.Subscribe(result => score = result.Score);
        for (var move = 1; move <= Moves; move++)
        {
            if (move == Moves) LetNextMoveWin();
            var frames = 0;
            screen.Play(player.Choose(screen.Board));
            HeadlessGame.WaitUntil("the board is at rest", () =>
            {
                if (IsMomentFor(interruption, screen, frames)) Interrupt(interruption, frames);
                frames++;
                return move == Moves ? score > 0 : screen.CanPlay && !LoadingScreen.Instance.IsShowing;
            });
            turns += $"{screen.Board.RemainingMoves.Value} {ScoreModel.Instance.Score.CurrentValue} {Dice.Shared.State}\n";
        }
        Loop.RunFor(5);
        var rewards = StageSession.Instance.Rewards.Select(reward => $"{reward.ItemDto.Type} {reward.ItemDto.Amount}");
        var sounds = new[] { "BGM", "BGM_BGS1", "BGM_BGS2" }.Where(AudioMixerOperator.Instance.IsPlaying);
        return new(turns, score, string.Join(", ", rewards), string.Join(", ", sounds), PartyModel.Instance.IsSkillRangeVisible.CurrentValue);
    }

    /// <summary>Leaves the enemies without health or targets.</summary>
    static void LetNextMoveWin()
    {
        foreach (var enemy in EnemySide.Current.Enemies.CurrentValue)
        {
            foreach (var target in enemy.Targets) target.AddCount(-target.Remaining.CurrentValue);
            enemy.SetHpValue(0);
        }
    }

    static bool IsMomentFor(Interruption interruption, BattleScreen screen, int frame) => interruption switch
    {
        Interruption.None => false,
        Interruption.SkipOfAShot => screen.Board.IsMoveBonus && HeadlessGame.Find<MoveEffectView>() is not null,
        Interruption.SkipOfABurst =>
            screen.Board.IsMoveBonus && screen.Board.RemainingMoves.Value == 0 && screen.View.PieceViews.Any(view => view.IsDeleting),
        Interruption.OtherWindow => frame < 60 && frame % 15 == 0 && !LoadingScreen.Instance.IsShowing,
        _ => frame % 15 == 0,
    };

    static void Interrupt(Interruption interruption, int frame)
    {
        switch (interruption)
        {
            case Interruption.OtherWindow:
                App.Pause();
                App.Resume();
                break;
            case Interruption.Menu:
                HeadlessGame.Press(Key.Escape);
                HeadlessGame.Find<InGameOptionPopup>()?.HideImmediately();
                break;
            default:
                HeadlessGame.TapAt(new(320, 200 + frame % 700));
                break;
        }
    }
}
