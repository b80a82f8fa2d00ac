namespace Ostra;

/// <summary>What is explained while a stage is played.</summary>
public static class IngameTutorialMasterAPI
{
    static readonly MasterIndex<TutorialIngamePopupEntity, (int Type, int Id)> PopupsByStage = new(row => (row.StageType, row.StageId));

    static List<TutorialIngamePopupEntity>? Rows => DataContainers.Instance.Ingame.TutorialIngamePopupList;

    public static IReadOnlyList<TutorialIngamePopupEntity> GetTutorialEntities() => Rows.OrEmpty();

    public static List<TutorialIngamePopupEntity> GetTutorialSteps(int stageId, StageType type) =>
        [.. PopupsByStage.All(Rows, ((int)type, stageId)).OrderBy(row => row.Phase)];

    public static List<TutorialIngamePopupEntity> GetTutorialSteps(int stageId, int turnCount, StageType type) =>
        [.. PopupsByStage.All(Rows, ((int)type, stageId)).Where(row => row.TurnCount == turnCount).OrderBy(row => row.Phase)];
}
