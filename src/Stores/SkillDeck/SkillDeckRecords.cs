namespace Ostra.Stores;

/// <summary>Whether bikes can be tuned.</summary>
/// <param name="NeedDeckRank">Of the crew.</param>
/// <param name="IsRelease">Its day has come, and this version of the game knows it.</param>
/// <param name="IsSufficient">The crew's rank is high enough.</param>
public sealed record SkillDeckReleaseConditionsDto(int SkillDeckId, string? ReleasedAt, int NeedDeckRank, int LastPlayerRank,
    bool IsRelease, bool IsSufficient);

public sealed record SkillDeckSavePartsConditionalAction(SkillDeckPartsConditional Conditional);
public sealed record SkillDeckSavePartsOrderConditionalAction(SkillDeckPartsOrderType OrderType);

/// <summary>The strongest part into each place.</summary>
public sealed record SkillDeckRecommendAction;

// A part is named by its number and its type: each type is numbered apart.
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
