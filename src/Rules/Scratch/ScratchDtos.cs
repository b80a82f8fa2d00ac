namespace Ostra;

public sealed record ScratchEventDto(int EventId, ScratchState State, string Title, string TopImageName, string StartDate, string EndDate,
    RequiredItemDTO Cost, int LimitedMissionId, int ShopItemId, bool HasAdvert, bool CanWatchAdvert);

/// <summary>The data for the button on the map.</summary>
public sealed record ScratchEventStatusDto(int EventId, ScratchState State, string Text, bool HasBadge);

/// <param name="IsRealItem">Whether it is a real object that is sent by post. It has its own picture.</param>
/// <param name="MaxWinningNum">0 for any number of winners.</param>
public sealed record ScratchPrizeDto(int EventId, PrizeGrade PrizeGrade, bool IsRealItem, string RealItemImageName, bool IsForRanking,
    ItemAmount ItemDto, string Name, string Description, string Detail, int MaxWinningNum, int WinnerCount);

public sealed record ScratchTopDto(ScratchEventDto Event, IReadOnlyList<ScratchPrizeDto> Prizes);

/// <param name="TicketsLeft">0 in the history.</param>
public sealed record ScratchResultDto(int EventId, PrizeGrade PrizeGrade, long ScratchedAt, int TicketsLeft);

public sealed record ScratchHistoryDto(int TotalCount, IReadOnlyList<ScratchResultDto> Entries);
public sealed record ScratchWinnerDto(string UserId, bool IsMe, long Score);
