using Ostra.InGame;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>A stage of a marathon was cleared; its score counts for the rankings.</summary>
/// <param name="TotalScore">What it adds to the total; 0 for a stage that was played, whose score it is.</param>
public sealed record MarathonApplyStageResultAction(int EventId, int StageId, ScoreRank Rank, int Level, long Score, float BonusRate, long TotalScore) : IAsyncAction;

public sealed record SendRaidScoresAction(int RaidId, long Score, long TotalScore) : IAsyncAction;

public sealed record MarathonAddEventPointAction(int EventId, int Points, RewardRouteKey Route);

/// <summary>A film was watched for more points.</summary>
public sealed record MarathonCountMovieRewardAction;

/// <summary>The first clear of this boss at this level has given its reward.</summary>
public sealed record MarathonBossFirstRewardReceivedAction(int StageId, int Level);

/// <summary>Rank S against this boss at this level has given its reward.</summary>
public sealed record MarathonBossRankRewardReceivedAction(int StageId, int Level);
