using Ostra.OutGame.Map;

namespace Ostra.OutGame.Event.Marathon;

/// <summary>The boss of a district, with its level. It stays in its place even after it was beaten.</summary>
public sealed class MarathonMapNodeBossView : MapNodeBossView
{
    Node _bossLevelBg = null!, _balloon = null!;
    Text _bossLevelText = null!, _balloonText = null!;
    [States("Show")]
    ClipPlayer _levelAnimation = null!;

    protected override bool ComesBack => true;

    public override void SetupBoss(MapNode node, bool justUnlocked)
    {
        base.SetupBoss(node, justUnlocked);
        _bossLevelBg.Active = node.LockState != StageState.Lock && !justUnlocked;
        _bossLevelText.Value = TextFormat.Level(node.MaxLevel);
        _balloon.Active = node.BalloonText.Length > 0;
        _balloonText.Value = node.BalloonText;
    }

    /// <summary>Several bosses are animated together, as if they were one.</summary>
    protected override void PlayFor(string state, int enemies, Action? ended = null) => base.PlayFor(state, Math.Min(enemies, 1), ended);

    /// <summary>Shows the boss when the player reaches it.</summary>
    public async Task AppearAsync()
    {
        PlayerCharacterAttack();
        await PlayAsync(ended => PlayFor(MapNodeStates.ShowUnLockBoss, 1, ended));
        await ShowLevelAsync();
    }

    /// <summary>Shows that a stronger boss has come.</summary>
    public async Task ShowLevelUpAsync()
    {
        await PlayAsync(ended => SetLevelUpAnime(1, ended));
        await ShowLevelAsync();
    }

    Task PlayAsync(Action<Action> play)
    {
        var ended = new TaskCompletionSource();
        play(() => ended.TrySetResult());
        return ended.Task.WaitAsync(Node.Life);
    }

    Task ShowLevelAsync()
    {
        _bossLevelBg.Active = true;
        return _levelAnimation.PlayAsTask("Show", Node.Life);
    }
}
