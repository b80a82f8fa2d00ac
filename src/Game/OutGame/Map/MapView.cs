using Shared.Audio;

namespace Ostra.OutGame.Map;

/// <summary>The spots of the current map, and the footprints between them. The map's field view decides what a tap on a spot opens.</summary>
public sealed class MapView : Component
{
    static readonly Dictionary<NodeKind, string> Templates = new()
    {
        [NodeKind.Normal] = "NormalStageNode", [NodeKind.Boss] = "BossStageNode", [NodeKind.Secret] = "SecretStageNode",
        [NodeKind.NextMap] = "NextStageNode", [NodeKind.NPC] = "NPCNode",
    };

    readonly List<IMapNodeView> _nodes = [];
    Node _road = null!;
    float _delayCoefficient;
    bool _onlyCurrentCanBeTapped;
    MapCharacterView _character = null!;
    string _spotPrefix = "";
    Action<MapNode> _openNode = null!;

    public IReadOnlyList<IMapNodeView> Nodes => _nodes;

    /// <param name="delayCoefficient">The share of a footprint's clip after which the next one begins.</param>
    /// <param name="spots">The prefix for the names of the spots' templates.</param>
    public void Setup(Node road, IReadOnlyList<MapNode> nodes, float delayCoefficient, MapCharacterView character, bool onlyCurrent,
        string spots, Action<MapNode> open)
    {
        _road = road;
        _delayCoefficient = delayCoefficient;
        _character = character;
        _onlyCurrentCanBeTapped = onlyCurrent;
        _spotPrefix = spots;
        _openNode = open;
        for (var i = 0; i < nodes.Count; i++) CreateNode(nodes[i], justUnlocked: i > 0 && nodes[i - 1].Appearance == NodeEffect.FirstClear);
        foreach (var node in nodes.Where(node => node.LockState == StageState.Clear && !node.OpensTheWay))
            foreach (var point in node.Path) CreateRoadPoint(point)?.ShowPoint(true);
    }

    /// <summary>Opens the details of a stage as if it had been tapped.</summary>
    public void ShowStageDetail(int stageId)
    {
        if (_nodes.Find(node => node.StageId == stageId) is { } view) _openNode(view.GetMapNode());
    }

    /// <summary>Shows the footprints to the next spot one by one.</summary>
    public async Task ShowRoadAnime(IReadOnlyList<Vector3> points)
    {
        var delay = 0f;
        var last = new TaskCompletionSource();
        for (var i = 0; i < points.Count; i++)
        {
            if (CreateRoadPoint(points[i]) is not { } point) return;
            Action? ended = i == points.Count - 1 ? () => last.TrySetResult() : null;
            Later.Call(delay, () => point.ShowPointAnimation(ended), point.Node);
            delay += point.GetAnimeTime(RoadPointView.ShowAnimationKey) * _delayCoefficient;
        }
        if (points.Count > 0) await last.Task.WaitAsync(Node.Life);
    }

    void CreateNode(MapNode node, bool justUnlocked)
    {
        if (!Templates.TryGetValue(node.NodeType, out var name)
            || ResourceLoader.LoadMapCommonTemplate(_spotPrefix + name)?.Create(node.View).Get<IMapNodeView>() is not { } view) return;
        // Locked spots ignore taps, except for bosses, which tell a story, and bonus stages, which tell how to unlock them.
        var talksWhileLocked = node.NodeType is NodeKind.Boss or NodeKind.Secret;
        view.OnClickEvent.Where(_ => AcceptsTaps())
            // Quick taps in a row open a spot only once, even if the last one ends after the popup has opened.
            .Where(_ => !PopupProvider.Instance.HasPopup && node.Animation?.IsPlaying("Show") != true)
            .GroupDefendChattering(ChatteringGroups.Map).Subscribe(OnTap).AddTo(this);
        if (node.NodeType == NodeKind.Boss) view.SetupBoss(node, justUnlocked);
        else view.Setup(node);
        _nodes.Add(view);

        bool AcceptsTaps()
        {
            var isLocked = node.LockState == StageState.Lock;
            if (_onlyCurrentCanBeTapped) return node.IsCurrent && !isLocked;
            return talksWhileLocked || !isLocked;
        }
    }

    RoadPointView? CreateRoadPoint(Vector3 position)
    {
        if (ResourceLoader.LoadRoadPointTemplate()?.Create(_road).Get<RoadPointView>() is not { } point) return null;
        point.Place.LocalPosition = position;
        return point;
    }

    void OnTap(MapNode node)
    {
        var isSomebody = node is { NodeType: NodeKind.Boss, LockState: StageState.Lock } or { NodeType: NodeKind.NPC };
        AudioMixerOperator.PlaySe(isSomebody ? SoundCatalogue.Se.Charatap : SoundCatalogue.Se.Collect);
        if (node.IsCurrent) _character.PlayCharacterTapAnime();
        if (node.Animation is not { } animation) return;
        animation.Stop();
        animation.Play("Show", () => _openNode(node));
    }
}
