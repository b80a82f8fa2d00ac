namespace Ostra.Data;

// What player records of several tables have in common, so that one service works with them all.

/// <summary>How far the player is in a mission, whatever its kind.</summary>
public interface IMissionProgressView
{
    string MissionKey { get; }
    int Progress { get; }
    int ProgressMax { get; }
    bool IsReceived { get; }
    string CreatedAt { get; }
    string CompletedAt { get; }
    string ReceivedAt { get; }
}

/// <summary>A mission that goes on.</summary>
public interface IPlayerMissionRecord : IRecord, IMissionProgressView
{
    new int Progress { get; set; }
    new int ProgressMax { get; set; }
    new bool IsReceived { get; set; }
    bool IsNew { get; set; }
    new string CompletedAt { get; set; }
    new string ReceivedAt { get; set; }
    /// <summary>Another set of missions took its place.</summary>
    bool IsLogicalDeleted { get; set; }
}

/// <summary>Something of the hideout that the player owns.</summary>
public interface IPlayerHideoutOwnedItemRecord
{
    int ResourceId { get; set; }
    bool IsCognized { get; set; }
}

/// <summary>The player's row of a map, of any country.</summary>
public interface IPlayerMapRecord : IRecord, IDividedEntity
{
    int AreaId { get; set; }
    int MapId { get; set; }
    int StageId { get; set; }
    bool IsShownStartStory { get; set; }
    bool IsShownClearStory { get; set; }
    int CountryId { get; set; }
}

/// <summary>The player's row of a stage, of any country.</summary>
public interface IPlayerStageRecord : IRecord, IDividedEntity
{
    int MapId { get; set; }
    int StageId { get; set; }
    int NodeType { get; set; }
    int StageState { get; set; }
    int ClearRank { get; set; }
    int Score { get; set; }
    int ClearCount { get; set; }
    bool IsReceiveSRankReward { get; set; }
    int CountryId { get; set; }
}

/// <summary>What became of the reward for the place in a ranking of totals.</summary>
public interface ITotalRankMarks
{
    bool IsReceiveTotalScoreRankReward { get; set; }
    /// <summary>The backend knows of no place, and never will.</summary>
    bool IsFailTotalScoreRankingUserInformation { get; set; }
}

/// <summary>The same for an event that also ranks the best scores.</summary>
public interface IRankMarks : ITotalRankMarks
{
    bool IsReceiveHighScoreRankReward { get; set; }
    bool IsFailHighScoreRankingUserInformation { get; set; }
}
