using System.Globalization;
using Ostra.OutGame.Map;

namespace Ostra.OutGame.Event.Marathon;

/// <summary>The boss of a district, with the level at which it can be met. It never leaves its place.</summary>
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
        (_balloon.Active, _balloonText.Value) = (node.BalloonText.Length > 0, node.BalloonText);
    }

    /// <summary>They hold the spot together, as many as they are.</summary>
    protected override void PlayFor(string state, int enemies, Action? ended = null) => base.PlayFor(state, Math.Min(enemies, 1), ended);

    /// <summary>The player has come so far.</summary>
    public async Task AppearAsync()
    {
        PlayerCharacterAttack();
        await PlayAsync(ended => PlayFor(MapNodeStates.ShowUnLockBoss, 1, ended));
        await ShowLevelAsync();
    }

    /// <summary>The next one is stronger.</summary>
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
