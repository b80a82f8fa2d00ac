namespace Ostra;

/// <summary>The explanations on the board that the player has read.</summary>
public static class IngameTutorialAPI
{
    static readonly Dictionary<int, int> TutorialsByStage = new() { [1010] = -1 };

    public static IReadOnlyList<PlayerIngameTutorialRecord> GetAll() => Player.PlayerIngameTutorialList;
    public static bool IsRead(int tutorialId) => Find(tutorialId) is { IsRead: true };
    public static bool IsStageTutorialRead(int stageId) => TutorialsByStage.TryGetValue(stageId, out var tutorial) && IsRead(tutorial);

    public static void MarkRead(int tutorialId)
    {
        if (IsRead(tutorialId)) return;
        if (!Store.Change(Find(tutorialId), row => row.IsRead = true))
            Store.Add(new PlayerIngameTutorialRecord { TutorialId = tutorialId, IsRead = true });
    }

    public static void MarkStageTutorialRead(int stageId)
    {
        if (TutorialsByStage.TryGetValue(stageId, out var tutorial)) MarkRead(tutorial);
    }

    static PlayerIngameTutorialRecord? Find(int tutorialId) => Player.PlayerIngameTutorialList.Find(row => row.TutorialId == tutorialId);
}
