using SharedOutGame.Common;

namespace Ostra.Data;

// Master rows that share an interface with those of other tables.

partial class BanUsersEntity : IBannedUserData;

/// <summary>The steps of a step-up gacha are drawn like ordinary draws.</summary>
partial class GachaStepupDetailEntity : IGachaDetailEntity;

// The missions of mini-games work like the others.
partial class MiniGameDailyMissionBaseEntity : IDailyMissionBaseEntity;
partial class MiniGameDailyMissionDetailEntity : IDailyMissionDetailEntity;
partial class MiniGameMainMissionDetailEntity : IMainMissionDetailEntity;
partial class MiniGameMainMissionTermEntity : IMainMissionTermEntity;

// The tables of the idle event's normal and limited courses have the same columns, so the normal rows' interfaces fit both.
public interface IIdleBattleStageData : IIdleBattleStageNormalEntity;
public interface IIdleChapterData : IIdleChapterNormalEntity;
public interface IIdleChartData : IIdleChartNormalEntity;
public interface IIdleStageData : IIdleStageNormalEntity;
partial class IdleBattleStageNormalEntity : IIdleBattleStageData;
partial class IdleBattleStageLimitedEntity : IIdleBattleStageData;
partial class IdleChapterNormalEntity : IIdleChapterData;
partial class IdleChapterLimitedEntity : IIdleChapterData;
partial class IdleChartNormalEntity : IIdleChartData;
partial class IdleChartLimitedEntity : IIdleChartData;
partial class IdleStageNormalEntity : IIdleStageData;
partial class IdleStageLimitedEntity : IIdleStageData;

partial class MarathonHightScoreRankRewardEntity : IRankReward;
partial class MarathonTotalScoreRankRewardEntity : IRankReward;
partial class RaidHighScoreRankRewardEntity : IRankReward;
partial class RaidTotalScoreRankRewardEntity : IRankReward;
