namespace Ostra.Stores;

public sealed record AddMissionProgressAction(MissionProgressEvent Event);

/// <summary>A level rose.</summary>
public sealed record AddMissionProgressExAction(MissionLevelProgressEvent Event);

/// <summary>The same for one of a kind, whom a mission names.</summary>
public sealed record AddMissionProgressEx2Action(MissionLevelProgressEvent Event);

/// <summary>The count of the event is where the mission stands now.</summary>
public sealed record RaiseMissionProgressAction(MissionProgressEvent Event);

public sealed record MarkMissionSeenAction(MissionItemDto Mission);

/// <summary>A film was watched or something shared for a mission.</summary>
/// <param name="Key">What was shared.</param>
public sealed record CountMissionActionAction(MissionItemDto Mission, string Key);

/// <summary>The reward is on its way to the player. It counts for good with <see cref="SaveMissionsAction"/>.</summary>
public sealed record ReceiveMissionAction(MissionItemDto Mission, bool SendLog = true);

public sealed record ShowCompletedMissionsAction;
public sealed record RecordLimitedMissionReceiptAction(MissionItemDto Mission);
public sealed record SaveMissionsAction(MissionCategory Category);
