namespace Ostra.Stores;

/// <summary>Where a button of the page leads.</summary>
public enum SpecialPageContentKind
{
    None = 0, Gacha = 1, Collecting = 2, AddNewMap = 3, Shop = 4, Lottery = 5, Mission = 6, Awakening = 7,
    Scratch = 8, Talk = 9, ReplayStory = 10
}

/// <param name="UiPath">Of the page's look, which is another one while it counts down.</param>
/// <param name="Remaining">Until the countdown ends.</param>
public sealed record SpecialPageDto(string UiPath, string MusicPath, int NoticeId, bool IsCountdown,
    IReadOnlyList<SpecialPageButtonDto> Buttons, bool IsNoticeNew, SpecialPageCharacterDTO? Character, TimeSpan Remaining, bool IsSeen);

/// <param name="TargetId">What it leads to at this time.</param>
/// <param name="ExchangeId">Of the running collecting event, with <paramref name="CollectingCount"/> of its things held.</param>
public sealed record SpecialPageButtonDto(int SortOrder, SpecialPageContentKind Kind, string Title, string Description, int TargetId,
    string PageKey, string ImageName, bool IsLocked, int ExchangeId, int CollectingCount, bool IsNew);

public sealed record SpecialPageCharacterDTO(string CharacterImagePath, string VoicePath);

public sealed record SpecialPageTimerDto(bool IsCountdown, int Days, int Hours, int Minutes, int Seconds, string ButtonPath, bool IsSeen,
    int ExchangeId, int CollectingCount);
