using System.Globalization;

namespace Ostra.OutGame.Map;

/// <summary>What spots play when something has changed. Where one is missing, nothing is waited for.</summary>
partial class MapFieldView
{
    const float ScrollTime = 2;

    async Task PresentNodeProgress(MapNode played, MapNode reached, int leader)
    {
        await PlayNodeClear(played);
        if (played.Appearance != NodeEffect.FirstClear)
        {
            if (reached is not { NodeType: NodeKind.Boss, LockState: not StageState.Clear }) await Arrive();
            return;
        }
        if (played.NodeType != NodeKind.Secret && MapView is { } map) await map.ShowRoadAnime(played.Path);
        switch (played.NodeType, reached.NodeType)
        {
            case (NodeKind.Boss, NodeKind.Boss):
                await Play(0, MapNodeStates.ShowUnLock);
                await Arrive();
                break;
            case (not NodeKind.Boss, NodeKind.Boss):
                await PlayBossAppear(reached);
                break;
            case (NodeKind.Secret, NodeKind.Secret):
                await Arrive();
                break;
            default:
                await UnlockNode(reached);
                await Arrive();
                break;
        }

        Task Arrive() => _mapCharacterView.ShowMapCharacter(played, leader, reached.Position);
    }

    Task PlayNodeClear(MapNode node) => node.Appearance switch
    {
        NodeEffect.FirstClear => Play(node.StageId, MapNodeStates.ShowClear),
        NodeEffect.RankUp => Play(node.StageId, MapNodeStates.ShowRankUp),
        _ => Task.CompletedTask,
    };

    Task UnlockNode(MapNode node)
    {
        _mapScrollView.SetForceScrollPosition(node.Position.Y + _fieldOffsetY, ScrollTime);
        return Play(node.StageId, MapNodeStates.ShowUnLock);
    }

    async Task PlayBossAppear(MapNode boss)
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
    Task Play(int stageId, string state)
    {
        if (FindView(stageId) is not { } view) return Task.CompletedTask;
        var ended = new TaskCompletionSource();
        view.ShowAnimation(state, () => ended.TrySetResult());
        return ended.Task.WaitAsync(Node.Life);
    }

    IMapNodeView? FindView(int stageId) => MapView?.Nodes.FirstOrDefault(view => view.StageId == stageId);
}
