using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>The camera and nodes of a room, as its scene provides them.</summary>
public sealed class HideoutEnvironment : Component, IHideoutSceneContext
{
    Camera _worldCamera = null!;
    Node _layoutElementRoot = null!, _groundShadowRoot = null!, _rewardBalloonViewRoot = null!;
    readonly Dictionary<string, Node> _groupNodes = [];

    public Camera WorldCamera => _worldCamera;
    public Node LayoutElementRoot => _layoutElementRoot;
    public Node GroundShadowRoot => _groundShadowRoot;
    public Node RewardBalloonViewRoot => _rewardBalloonViewRoot;
    public LayoutRenderSorter RenderSorter { get; } = new();
    public IReadOnlyDictionary<string, Node> GroupNodes => _groupNodes;

    protected override void OnCreate() => AddGroup(LayoutModel.GroundGroupId, _layoutElementRoot);

    public void AddGroup(string id, Node node) => _groupNodes[id] = node;
    public void RemoveGroup(string id) => _groupNodes.Remove(id);
}
