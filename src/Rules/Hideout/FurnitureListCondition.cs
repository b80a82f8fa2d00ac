namespace Ostra;

public enum SortOrder { Ascending = 0, DeAscending = 1 }
public enum FurnitureSortType { Acquisition = 0, Size = 1 }

/// <summary>How the player sorts and filters the list of furniture. An empty filter lets everything through.</summary>
/// <param name="SeriesTags">The names of all series that the player can choose from.</param>
public sealed record FurnitureListCondition(SortOrder Order, FurnitureSortType SortType, IReadOnlyList<FurnitureSize> SizeFilters,
    IReadOnlyList<string> SeriesTags, IReadOnlyList<string> SelectedSeriesTags);

/// <summary>When one of the couriers in the hideout may next have a present.</summary>
public sealed record PresentPublishSchedule(DateTime NextPublishAt);
