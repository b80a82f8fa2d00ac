namespace Ostra.Stores;

public sealed record AddMissionProgressAction(MissionProgressEvent Event);

/// <summary>A courier or keepsake has been upgraded.</summary>
public sealed record AddMissionProgressExAction(MissionLevelProgressEvent Event);

/// <summary>Like <see cref="AddMissionProgressExAction"/>, but only counts for missions that name the courier.</summary>
public sealed record AddMissionProgressEx2Action(MissionLevelProgressEvent Event);

/// <summary>Sets the progress of missions to the event's count. If they count a best value, it is never lowered.</summary>
public sealed record RaiseMissionProgressAction(MissionProgressEvent Event);

public sealed record MarkMissionSeenAction(MissionItemDto Mission);

/// <summary>The player has watched a video or shared something for a mission.</summary>
/// <param name="Key">The mission key of what was shared; empty for a video.</param>
public sealed record CountMissionActionAction(MissionItemDto Mission, string Key);

/// <summary>Marks a mission's reward as received. <see cref="SaveMissionsAction"/> then saves that.</summary>
public sealed record ReceiveMissionAction(MissionItemDto Mission, bool SendLog = true);

public sealed record ShowCompletedMissionsAction;
public sealed record RecordLimitedMissionReceiptAction(MissionItemDto Mission);
public sealed record SaveMissionsAction(MissionCategory Category);
