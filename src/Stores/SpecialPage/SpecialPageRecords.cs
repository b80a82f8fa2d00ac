namespace Ostra.Stores;

/// <summary>Where a button of the page leads.</summary>
public enum SpecialPageContentKind
{
    None = 0, Gacha = 1, Collecting = 2, AddNewMap = 3, Shop = 4, Lottery = 5, Mission = 6, Awakening = 7,
    Scratch = 8, Talk = 9, ReplayStory = 10
}

/// <param name="UiPath">The page's design. There is another one for the countdown.</param>
/// <param name="Remaining">The time until the countdown ends.</param>
public sealed record SpecialPageDto(string UiPath, string MusicPath, int NoticeId, bool IsCountdown,
    IReadOnlyList<SpecialPageButtonDto> Buttons, bool IsNoticeNew, SpecialPageCharacterDTO? Character, TimeSpan Remaining, bool IsSeen);

/// <param name="TargetId">The id of what the button opens at present, such as a gacha; 0 for nothing.</param>
/// <param name="ExchangeId">
/// The exchange of the current collecting event. <paramref name="CollectingCount"/> is how many of the event's items the player has.
/// </param>
public sealed record SpecialPageButtonDto(int SortOrder, SpecialPageContentKind Kind, string Title, string Description, int TargetId,
    string PageKey, string ImageName, bool IsLocked, int ExchangeId, int CollectingCount, bool IsNew);

public sealed record SpecialPageCharacterDTO(string CharacterImagePath, string VoicePath);

public sealed record SpecialPageTimerDto(bool IsCountdown, int Days, int Hours, int Minutes, int Seconds, string ButtonPath, bool IsSeen,
    int ExchangeId, int CollectingCount);
