namespace Ostra.Stores;

/// <summary>Whether bikes can be tuned.</summary>
/// <param name="NeedDeckRank">The rank that the crew needs.</param>
/// <param name="IsRelease">Whether the feature has been released, and this version of the game supports it.</param>
/// <param name="IsSufficient">Whether the crew's rank is high enough.</param>
public sealed record SkillDeckReleaseConditionsDto(int SkillDeckId, string? ReleasedAt, int NeedDeckRank, int LastPlayerRank,
    bool IsRelease, bool IsSufficient);

public sealed record SkillDeckSavePartsConditionalAction(SkillDeckPartsConditional Conditional);
public sealed record SkillDeckSavePartsOrderConditionalAction(SkillDeckPartsOrderType OrderType);

/// <summary>Puts the strongest part into each slot of the bike.</summary>
public sealed record SkillDeckRecommendAction;

// A part is identified by its id together with its type, as each type has ids of its own.
public sealed record SkillDeckSetSkillDeckAction(int SkillDeckPartId, SkillDeckPartsType PartsType);
public sealed record SkillDeckRemoveSkillDeckAction(SkillDeckPartsType PartsType);
public sealed record SkillDeckUpgradePartAction(int SkillDeckPartId, SkillDeckPartsType PartsType);
public sealed record SkillDeckSetFavoriteAction(int SkillDeckPartId, SkillDeckPartsType PartsType);
public sealed record SkillDeckRemoveFavoriteAction(int SkillDeckPartId, SkillDeckPartsType PartsType);
public sealed record SkillDeckBreakPartAction(int SkillDeckPartId, SkillDeckPartsType PartsType);
public sealed record SkillDeckBulkBreakPartsAction;

/// <summary>The player has seen what is new.</summary>
public sealed record SkillDeckUpdateNotificationAction;
public sealed record SkillDeckGotoPrevSceneAction;
