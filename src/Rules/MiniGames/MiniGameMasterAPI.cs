/*
 * Reads the master rows of the mini-games and of the nut puzzle's stages from the mini-game
 * container. Lists come back whole or filtered by scanning, while lookups by stage, content or
 * bolt position hand the current list and a key to one of the MasterIndex fields. Nothing here
 * changes a row, and the methods can be called in any order once DataContainers has its data.
 */
namespace Ostra;

/// <summary>The mini-games, and the stages of the nut puzzle.</summary>
public static class MiniGameMasterAPI
{
    /// <summary>
    /// The selector fixes what the number in a lookup means: a stage id for stages and orders, a
    /// content id for contents, a position detail id for bolts. They are plain ints, so the
    /// compiler won't notice when the wrong kind is passed.
    /// </summary>
    static readonly MasterIndex<NutsStageEntity, int> Stages = new(row => row.StageId);
    static readonly MasterIndex<NutsStageOrderEntity, int> Orders = new(row => row.StageId);
    static readonly MasterIndex<NutsStageContentEntity, int> Contents = new(row => row.ContentId);
    static readonly MasterIndex<NutsStagePositionDetailEntity, int> Containers = new(row => row.StagePositionDetailId);

    /// <summary>
    /// Read anew on each use, so a container that has been replaced is picked up by the next call.
    /// </summary>
    static MiniGameMasterContainer Rows => DataContainers.Instance.MiniGame;

    public static IReadOnlyList<MiniGameBaseEntity> GetMiniGameEntities() => Rows.MiniGameBaseList.OrEmpty();
    public static IReadOnlyList<NutsStageEntity> GetNutsStageEntities() => Rows.NutsStageList.OrEmpty();
    public static IReadOnlyList<NutsStageOrderEntity> GetStageOrderEntities() => Rows.NutsStageOrderList.OrEmpty();
    public static IReadOnlyList<NutsStagePositionEntity> GetStagePositionEntities() => Rows.NutsStagePositionList.OrEmpty();
    public static IReadOnlyList<NutsStagePositionDetailEntity> GetStagePositionDetailEntities() =>
        Rows.NutsStagePositionDetailList.OrEmpty();
    public static IReadOnlyList<NutsStageContentEntity> GetContentEntities() => Rows.NutsStageContentList.OrEmpty();

    /// <summary>
    /// Ignores the period, so a closed game is found too. Gives null if the list is missing or no
    /// row has the id.
    /// </summary>
    public static MiniGameBaseEntity? GetMiniGameEntity(int miniGameId) => Rows.MiniGameBaseList?.Find(row => row.MiniGameId == miniGameId);
    public static List<MiniGameBaseEntity> GetOpenMiniGameEntities() => [.. GetMiniGameEntities().Where(IsOpen)];
    /// <summary>
    /// The period is tested inside the search, so a closed row doesn't hide a later open one with
    /// the same id.
    /// </summary>
    public static MiniGameBaseEntity? GetOpenMiniGameEntity(int miniGameId) =>
        Rows.MiniGameBaseList?.Find(row => row.MiniGameId == miniGameId && IsOpen(row));
    static bool IsOpen(MiniGameBaseEntity row) => TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate);

    public static NutsStageEntity? GetNutsStageEntity(int stageId) => Stages.Find(Rows.NutsStageList, stageId);
    public static IReadOnlyList<NutsStageEntity> GetNutsStageEntities(int stageId) => Stages.All(Rows.NutsStageList, stageId);
    public static NutsStageOrderEntity? GetStageOrderEntity(int stageId) => Orders.Find(Rows.NutsStageOrderList, stageId);
    public static IReadOnlyList<NutsStageOrderEntity> GetStageOrderEntities(int stageId) => Orders.All(Rows.NutsStageOrderList, stageId);

    /// <summary>Whether the number is beyond the last stage: the player has solved them all.</summary>
    public static bool IsBeyondStageOrder(int stageId) => GetStageOrderEntities().Count < stageId;

    /// <summary>
    /// Scans the list up to the first match; null means a missing list or an unknown position.
    /// </summary>
    public static NutsStagePositionEntity? GetStagePositionEntity(int positionId) =>
        Rows.NutsStagePositionList?.Find(row => row.PositionId == positionId);

    /// <summary>Where the bolts stand.</summary>
    public static IReadOnlyList<NutsStagePositionDetailEntity> GetStagePositionDetailEntities(int positionId) =>
        Containers.All(Rows.NutsStagePositionDetailList, positionId);

    /// <summary>The nuts on each bolt.</summary>
    public static IReadOnlyList<NutsStageContentEntity> GetContentEntities(int contentId) =>
        Contents.All(Rows.NutsStageContentList, contentId);
}
