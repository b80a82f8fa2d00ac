namespace Ostra.OutGame.Map;

/// <summary>Somebody by the road who has a story to tell.</summary>
public sealed class MapNodeNPCView : MapNodeBaseView
{
    Place _npcCharacterRoot = null!;

    public override void Setup(MapNode node)
    {
        base.Setup(node);
        ResourceLoader.LoadSdTemplate(node.NpcUniqId)?.Create(_npcCharacterRoot.Node);
    }
}
