namespace Ostra.Data;

// Interfaces that player records of several tables share, so that the same code can work with them.

/// <summary>The player's progress in a mission of any kind.</summary>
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

/// <summary>A mission record whose progress can be changed.</summary>
public interface IPlayerMissionRecord : IRecord, IMissionProgressView
{
    new int Progress { get; set; }
    new int ProgressMax { get; set; }
    new bool IsReceived { get; set; }
    bool IsNew { get; set; }
    new string CompletedAt { get; set; }
    new string ReceivedAt { get; set; }
    /// <summary>Whether the mission is no longer active, for example because new ones have replaced it.</summary>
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

/// <summary>The state of the player's reward in the ranking by total score.</summary>
public interface ITotalRankMarks
{
    bool IsReceiveTotalScoreRankReward { get; set; }
    /// <summary>Whether the backend has refused to tell the player's rank. It isn't asked again.</summary>
    bool IsFailTotalScoreRankingUserInformation { get; set; }
}

/// <summary>The state of the player's rewards in an event that also has a ranking by best score.</summary>
public interface IRankMarks : ITotalRankMarks
{
    bool IsReceiveHighScoreRankReward { get; set; }
    bool IsFailHighScoreRankingUserInformation { get; set; }
}
