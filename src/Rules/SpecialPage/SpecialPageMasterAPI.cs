namespace Ostra;

/// <summary>A page that is made for an occasion, and may count down to it.</summary>
public static class SpecialPageMasterAPI
{
    static LimitedEditionMasterContainer Rows => DataContainers.Instance.LimitedEdition;

    public static IReadOnlyList<SpecialPageEntity> GetPages() => Rows.SpecialPageList.OrEmpty();
    static IReadOnlyList<SpecialPageCharacterTermEntity> GetCharacters() => Rows.SpecialPageCharacterTermList.OrEmpty();
    public static IReadOnlyList<SpecialPageViewEntity> GetButtons() => Rows.SpecialPageViewList.OrEmpty();
    public static IReadOnlyList<SpecialPageTargetCharacterEntity> GetCharacterImages() => Rows.SpecialPageTargetCharacterList.OrEmpty();
    public static IReadOnlyList<SpecialPageTargetVoiceEntity> GetVoices() => Rows.SpecialPageTargetVoiceList.OrEmpty();
    static IReadOnlyList<SpecialPageViewTransitionSettingEntity> GetTransitions() => Rows.SpecialPageViewTransitionSettingList.OrEmpty();

    public static bool HasCountdown(ISpecialPageEntity page) =>
        TimeUtility.IsDate(page.CountdownStartDate) && TimeUtility.IsDate(page.CountdownEndDate);

    /// <summary>A page with a countdown is shown from the beginning of the countdown.</summary>
    public static SpecialPageEntity? GetCurrentPage() =>
        GetPages().FirstOrDefault(page => TimeUtility.IsWithinPeriod(HasCountdown(page) ? page.CountdownStartDate : page.StartDate, page.EndDate));

    public static List<SpecialPageViewEntity> GetButtons(int specialPageId) =>
        [.. GetButtons().Where(row => row.SpecialPageId == specialPageId)];
    public static SpecialPageCharacterTermEntity? GetCharacter(int specialPageId) =>
        GetCharacters().FirstOrDefault(row => row.SpecialPageId == specialPageId && TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate));
    public static List<SpecialPageTargetCharacterEntity> GetCharacterImages(int characterImageId) =>
        [.. GetCharacterImages().Where(row => row.CharacterImageId == characterImageId)];
    public static List<SpecialPageTargetVoiceEntity> GetVoices(int voiceId) => [.. GetVoices().Where(row => row.VoiceId == voiceId)];

    /// <summary>Where a button leads at that time; 0 for nowhere.</summary>
    public static int GetTransitionId(int transitionSettingId, DateTime time) => FindTransition(transitionSettingId, time)?.TransitionId ?? 0;
    public static bool HasTransition(int transitionSettingId, DateTime time) => FindTransition(transitionSettingId, time) is not null;

    static SpecialPageViewTransitionSettingEntity? FindTransition(int settingId, DateTime time) =>
        GetTransitions().FirstOrDefault(row => row.TransitionSettingId == settingId && TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate, time));
}
