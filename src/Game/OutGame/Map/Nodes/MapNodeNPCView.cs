namespace Ostra.OutGame.Map;

/// <summary>A character by the road who tells a story.</summary>
public sealed class MapNodeNPCView : MapNodeBaseView
{
    Place _npcCharacterRoot = null!;

    public override void Setup(MapNode node)
    {
        base.Setup(node);
        ResourceLoader.LoadSdTemplate(node.NpcUniqId)?.Create(_npcCharacterRoot.Node);
    }
}
