namespace Ostra;

/// <summary>The player's one status record: level, counters, tutorial.</summary>
public static partial class StatusAPI
{
    const int LastTutorialStatus = 5;

    public static PlayerStatusRecord? GetStatus() => DataContainers.Instance.PlayerData.PlayerStatus;
    public static int GetLevel() => GetStatus()?.Level ?? 1;
    public static int GetExp() => GetStatus()?.Exp ?? 0;
    public static int GetLoginCount() => GetStatus()?.LoginCount ?? 0;
    public static int GetTutorialStatus() => GetStatus()?.TutorialStatus ?? 0;
    public static bool IsTutorialFinished() => GetTutorialStatus() > LastTutorialStatus;

    public static void IncrementStagePlayCount() => Change(status => status.StagePlayCount++);
    public static void IncrementStageClearCount() => Change(status => status.StageClearCount++);

    static void Change(Action<PlayerStatusRecord> change)
    {
        if (GetStatus() is not { } status) return;
        change(status);
        RecordStore.Instance.Save(status);
    }
}
