namespace Ostra;

/// <summary>The menu of the marathon: how far the player is, and the ways to its other maps and bosses.</summary>
public sealed record MarathonMenuDto(int EventId, string EndTermText, int NodeCount, int ClearCount, int RankSClearCount,
    int LimitedMissionId, int GachaId,
    string GachaBannerName, IReadOnlyList<MarathonMapButtonDto> MapButtons, IReadOnlyList<MarathonBossButtonDto> BossButtons,
    bool HasLimitedMission);

public sealed record MarathonMapButtonDto(int MarathonDetailId, bool IsInteractable, bool IsUnlocked, int MapNumber,
    string LockConditionText);
public sealed record MarathonBossButtonDto(int MarathonDetailId, bool IsUnlocked, int BossCharacterId, int BossLevel, int AreaNumber,
    int UnlockStageNumber);
