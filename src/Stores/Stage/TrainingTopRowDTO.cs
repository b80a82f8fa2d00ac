namespace Ostra.Stores;

public enum TrainingListCellKind { Directory = 0, Stage = 1 }

public enum TrainingTopRowKind
{
    LimitedStageTitle, EventBanner, TrainingStageTitle, TrainingDirectoryRowUp, TrainingDirectoryRowDown, TrainingDirectoryRowDown2,
    TrainingDirectoryRowDown3, SpecialStageTitle, SpecialStageBanner, TrainingBoost, PlatinumVipPass, TrainingBoostAndPlatinumVipPass,
}

/// <summary>Two kinds of training beside each other; the last row may have one.</summary>
public sealed record CategoryPair(TrainingCategoryDTO Left, TrainingCategoryDTO? Right);

/// <summary>
/// A row of the training grounds' first list: a title, a boost, an event, a series of special stages or two kinds of training.
/// </summary>
public sealed record TrainingTopRowDTO(TrainingTopRowKind RowKind, CategoryPair? Categories = null, IEventDto? EventInfo = null,
    SpecialStageGroupDTO? SpecialStageGroup = null)
{
    public TrainingTopRowDTO(TrainingTopRowKind kind, TrainingCategoryDTO left, TrainingCategoryDTO? right)
        : this(kind, new CategoryPair(left, right)) { }
}
