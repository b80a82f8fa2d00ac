using System.Globalization;

namespace Ostra.OutGame.Map;

/// <summary>This part: the animations that play on spots when something has changed. If a spot is missing, the game goes on at once.</summary>
partial class FieldView
{
    const float ScrollSeconds = 2;

    /// <summary>Whether the spot of this boss shows the player's leader itself, facing the boss.</summary>
    protected virtual bool IsFacing(MapNode boss) => boss is { NodeType: NodeKind.Boss, LockState: not StageState.Clear };

    /// <summary>Shows the map as the player has left it. A better rank is celebrated at once, a first clear only after its stories.</summary>
    protected async Task ShowArrival(MapNode played, MapNode reached, int leader)
    {
        LookAt(ShowsPlayedFirst(played) ? played : reached);
        await LoadingScreen.Instance.HideAsync(Node.Life, LoadingScreenKind.Indicator);
        if (played.Appearance != NodeEffect.FirstClear) await ShowLeader(played, reached, leader);
        await LoadingScreen.Instance.WhenGoneAsync(Node.Life);
        if (played.Appearance != NodeEffect.RankUp) return;
        await PlayNodeClear(played);
        GlideTo(reached);
    }

    /// <summary>Whether the map shows the spot of the last game first, as it may be far from the one where the player goes on.</summary>
    static bool ShowsPlayedFirst(MapNode played) =>
        played.Appearance == NodeEffect.RankUp || played is { Appearance: NodeEffect.FirstClear, NodeType: NodeKind.Secret };

    protected async Task PresentFirstClear(MapNode played, MapNode reached, int leader)
    {
        await FreeScreen.WaitAsync(Node.Life);
        await PlayNodeClear(played);
        if (played.OpensTheWay && played.NodeType != NodeKind.Secret && MapView is { } map) await map.ShowRoadAnime(played.Path);
        switch (played.NodeType, reached.NodeType)
        {
            case (NodeKind.Secret, _):
                GlideTo(reached);
                break;
            case (NodeKind.Boss, NodeKind.Boss):
                if (played.OpensTheWay) await Play(0, MapNodeStates.ShowUnLock);
                break;
            case (not NodeKind.Boss, NodeKind.Boss):
                await PlayBossAppear(reached);
                break;
            default:
                await UnlockNode(reached);
                break;
        }
        await ShowLeader(played, reached, leader);
    }

    Task ShowLeader(MapNode played, MapNode reached, int leader) =>
        IsFacing(reached) ? Task.CompletedTask : _mapCharacterView.ShowMapCharacter(played, leader, reached.Position);

    protected virtual Task PlayNodeClear(MapNode node) => node.Appearance switch
    {
        NodeEffect.FirstClear => Play(node.StageId, MapNodeStates.ShowClear),
        NodeEffect.RankUp => Play(node.StageId, MapNodeStates.ShowRankUp),
        _ => Task.CompletedTask,
    };

    protected Task UnlockNode(MapNode node)
    {
        GlideTo(node);
        return Play(node.StageId, MapNodeStates.ShowUnLock);
    }

    void GlideTo(MapNode node) => _mapScrollView.SetForceScrollPosition(node.Position.Y + _fieldOffsetY, ScrollSeconds);

    protected virtual async Task PlayBossAppear(MapNode boss)
    {
        if (FindView(boss.StageId) is not { } view) return;
        view.PlayerCharacterAttack();
        for (var i = 1; i <= Math.Min(boss.Bosses.Count, 3); i++)
        {
            var state = string.Format(CultureInfo.InvariantCulture, MapNodeStates.ShowUnLockBoss, i);
            if (i < boss.Bosses.Count) view.ShowAnimation(state, null);
            else await Play(boss.StageId, state);
        }
    }

    /// <param name="stageId">0 is the gate to the next map.</param>
    protected Task Play(int stageId, string state)
    {
        if (FindView(stageId) is not { } view) return Task.CompletedTask;
        var ended = new TaskCompletionSource();
        view.ShowAnimation(state, () => ended.TrySetResult());
        return ended.Task.WaitAsync(Node.Life);
    }

    protected IMapNodeView? FindView(int stageId) =>
        MapView?.Nodes.FirstOrDefault(view => view.StageId == stageId && view.GetMapNode().NodeType != NodeKind.NPC);
}
