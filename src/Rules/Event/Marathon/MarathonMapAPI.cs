/*
 * Finds map nodes by area, event or stage through three indexes over one master list, and passes
 * area lookups on to MarathonMasterAPI. Where several nodes match, the order of the list decides
 * which is first or last. The area after another is the one whose id is one higher, and
 * MarathonStageAPI relies on this to open areas in turn.
 */
namespace Ostra;

/// <summary>The spots on the maps of the marathon, one map for each area.</summary>
public static class MarathonMapAPI
{
    /// <summary>
    /// The stage index has no event or area in its key, so a lookup by stage expects a stage id to
    /// name one node across all marathons.
    /// </summary>
    static readonly MasterIndex<MarathonMapNodeEntity, int> NodesByDetail = new(row => row.MarathonDetailId),
        NodesByMarathon = new(row => row.MarathonId), NodesByStage = new(row => row.MarathonStageId);

    static List<MarathonMapNodeEntity>? Nodes => DataContainers.Instance.Marathon.MarathonMapNodeList;

    public static IReadOnlyList<MarathonDetailEntity> GetMarathonDetailEntities() => MarathonMasterAPI.GetMarathonDetailEntities();
    public static MarathonDetailEntity? GetMarathonDetailEntity(int marathonDetailId) =>
        MarathonMasterAPI.GetMarathonDetailEntity(marathonDetailId);

    public static IReadOnlyList<MarathonMapNodeEntity> GetMapNodeEntities() => Nodes.OrEmpty();
    public static IReadOnlyList<MarathonMapNodeEntity> GetMapNodeEntitiesOfDetail(int marathonDetailId) =>
        NodesByDetail.All(Nodes, marathonDetailId);
    public static IReadOnlyList<MarathonMapNodeEntity> GetMapNodeEntitiesOfMarathon(int marathonId) => NodesByMarathon.All(Nodes, marathonId);
    public static MarathonMapNodeEntity? GetMapNodeEntityOfStage(int marathonStageId) => NodesByStage.Find(Nodes, marathonStageId);
    public static MarathonMapNodeEntity? GetFirstMapNodeEntityOfDetail(int marathonDetailId) => NodesByDetail.Find(Nodes, marathonDetailId);
    /// <summary>
    /// Null when the stage exists but lies on another area's map, which is how callers notice that
    /// they have left the area.
    /// </summary>
    public static MarathonMapNodeEntity? GetMapNodeEntity(int marathonDetailId, int marathonStageId) =>
        GetMapNodeEntitiesOfDetail(marathonDetailId).FirstOrDefault(node => node.MarathonStageId == marathonStageId);
    /// <summary>
    /// Takes the last match in list order, not the one with the highest stage id.
    /// </summary>
    public static MarathonMapNodeEntity? GetLastMapNodeEntityOfType(int marathonDetailId, NodeKind type) =>
        GetMapNodeEntitiesOfDetail(marathonDetailId).LastOrDefault(node => node.NodeType == (int)type);

    /// <summary>Where the next area begins.</summary>
    public static MarathonMapNodeEntity? GetFirstMapNodeEntityOfNextDetail(int marathonDetailId) =>
        GetMarathonDetailEntity(marathonDetailId + 1) is null ? null : GetFirstMapNodeEntityOfDetail(marathonDetailId + 1);
}
