namespace Ostra.Data;

// Interfaces that master rows of several tables share, so that the same code can read them.

/// <summary>A row that is valid during a period, from a client version on.</summary>
public interface IHasTermVersion
{
    string StartDate { get; }
    string EndDate { get; }
    string VersionIos { get; }
    string VersionAndroid { get; }
}

/// <summary>
/// Marks tables for content/master/check.py, which requires real dates in them instead of 0 (except for banners).
/// Code that checks whether a row is valid takes <see cref="IHasTermVersion"/>.
/// </summary>
public interface ITermVersionFilter : IHasTermVersion;

public interface IStageData
{
    string StageDetailId { get; set; }
    int BackGroundImageId { get; set; }
    int BgmId { get; set; }
    string FirstRewardIds { get; set; }
    string RankRewardIds { get; set; }
    string StageRewardIds { get; set; }
    int BoosterProbabilityId { get; set; }
    int UserExp { get; set; }
    int CharacterExp { get; set; }
    int RecommendPower { get; set; }
    string RankScoreD { get; set; }
    string RankScoreC { get; set; }
    string RankScoreB { get; set; }
    string RankScoreA { get; set; }
    string RankScoreS { get; set; }
}

/// <summary>A stage of any kind.</summary>
public interface IStageMaster : IStageData;

public interface IStageRewardDetail
{
    int StageRewardDetailId { get; set; }
    int StageRewardId { get; set; }
    int Type { get; set; }
    int ItemId { get; set; }
    int Amount { get; set; }
    int ValidateId { get; set; }
    float Percent { get; set; }
}

/// <summary>One line of a stage's rewards.</summary>
public interface IStageRewardDetailMaster : IStageRewardDetail;

public interface IWeightedTarget
{
    int TargetId { get; }
    int Weight { get; }
}

/// <summary>A row of master data that can be drawn at random, by its weight.</summary>
public interface IWeightedTargetPool : IWeightedTarget;

public interface IItemReward
{
    int ItemId { get; }
    int Amount { get; }
    string OptionId { get; }
}

/// <summary>A row that grants an item.</summary>
public interface IItemRewardPool : IItemReward;

public interface IEventStory
{
    int EventId { get; }
    string StoryJsonPath { get; }
    int CharacterUniqId { get; }
    string LockLabel { get; }
    string UnlockLabel { get; }
    int PreviewType { get; }
}

/// <summary>One of the rewards for a rank in an event's ranking.</summary>
public interface IRankReward
{
    int RewardId { get; }
    /// <summary>The last rank that receives this reward. Despite the name, this isn't a score.</summary>
    int Score { get; }
    int Type { get; }
    int ItemId { get; }
    int Amount { get; }
    int ValidateId { get; }
}

/// <summary>An area of a country. Each country has its own table.</summary>
public interface IAreaMapData : IHasTermVersion
{
    int Id { get; }
    int CountryId { get; }
    int LapCount { get; }
    int AreaId { get; }
    string AreaName { get; }
    int ResourceAreaId { get; }
}

/// <summary>A map of a country. Each country has its own table.</summary>
public interface IMapData : IHasTermVersion
{
    int Id { get; }
    int CountryId { get; }
    int DivisionIndex { get; }
    int AreaId { get; }
    int MapId { get; }
    string MapName { get; }
    int ResourceMapId { get; }
    string FilterColor { get; }
}

/// <summary>A spot on the map of a country. Each country has its own table.</summary>
public interface IMapNodeData
{
    int Id { get; }
    int CountryId { get; }
    int DivisionIndex { get; }
    int NodeType { get; }
    int AreaId { get; }
    int MapId { get; }
    int StageId { get; }
}

public interface ISubSkillEffect
{
    int TypeId { get; set; }
    string Value1 { get; set; }
    string Value2 { get; set; }
    string Value3 { get; set; }
}

/// <summary>The effect of a character's sub skill or of a puzzle sub skill.</summary>
public interface ISubSkillEffectMaster : ISubSkillEffect;
