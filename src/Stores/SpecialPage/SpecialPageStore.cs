using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The page of a fair: it counts down to the opening, then leads to everything that happens there.</summary>
public sealed class SpecialPageStore : Singleton<SpecialPageStore>, IRefreshedStore
{
    string _talk = "";
    (int ExchangeId, int Count) _collecting;

    public Signal<SpecialPageDto> PageShown { get; } = new();
    public Signal<SpecialPageVisibility> VisibilityChanged { get; } = new();
    public Signal<SpecialPageTimerDto?> TimerUpdated { get; } = new();
    public Signal<string> TalkRequested { get; } = new();

    public SpecialPageEntity? CurrentPage { get; private set; }
    public DateTime Now { get; private set; }
    public bool IsCountdown { get; private set; }
    /// <summary>The current page's own music, or null.</summary>
    public string? Music => CurrentPage is { BgmPath: not ("" or AppConstants.UnsetText) and var name } ? "Audio/BGM/" + name : null;
    public bool IsSeen => CurrentPage is { } page && SpecialPageAPI.GetOrCreate(page.SpecialPageId).IsFirstAccessSpecialPage;

    public void Initialize()
    {
        CurrentPage = SpecialPageMasterAPI.GetCurrentPage();
        Now = TimeUtility.Now;
        IsCountdown = false;
        if (CurrentPage is not { } page) return;
        IsCountdown = SpecialPageMasterAPI.HasCountdown(page)
            && TimeUtility.IsWithinPeriod(page.CountdownStartDate, page.CountdownEndDate, Now);
        _collecting = CollectingMasterAPI.GetCollectingEntityAt(TimeUtility.ToSeconds(Now)) is { } collecting
            ? (collecting.ExchangeId, ItemInventoryAPI.GetAmountWithOption(ItemType.CollectingItem, collecting.ItemId)) : default;
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<SetSpecialPageVisibilityAction>(action => VisibilityChanged.Publish(action.Visibility));
        bus.Register<RefreshSpecialPageTimerAction>(OnRefreshTimer);
        bus.Register<MarkSpecialPageSeenAction>(OnMarkSeen);
        bus.Register<PlaySpecialPageTalkAction>(_ => TalkRequested.Publish("SpecialPage/" + _talk));
    }

    void OnMarkSeen(MarkSpecialPageSeenAction action)
    {
        if (CurrentPage is not { } page) return;
        SpecialPageAPI.GetOrCreate(page.SpecialPageId);
        SpecialPageAPI.MarkFirstAccess(page.SpecialPageId);
    }

    public void PublishPage()
    {
        if (CurrentPage is { } page)
            PageShown.Publish(new(IsCountdown ? page.CountdownUiPath : page.UiPath, page.BgmPath, page.AnnounceId, IsCountdown, BuildButtons(page),
                AnnounceAPI.IsNew(page.AnnounceId), PickCharacter(page), Remaining(page), IsSeen));
    }

    TimeSpan Remaining(SpecialPageEntity page)
    {
        if (!SpecialPageMasterAPI.HasCountdown(page)) return default;
        var left = TimeUtility.Parse(page.CountdownEndDate) - Now;
        return left > TimeSpan.Zero ? left : default;
    }

    List<SpecialPageButtonDto> BuildButtons(SpecialPageEntity page) => IsCountdown ? [] :
    [
        .. from row in SpecialPageMasterAPI.GetButtons(page.SpecialPageId)
           let kind = (SpecialPageContentKind)row.ButtonType
           where kind != SpecialPageContentKind.None
           let target = SpecialPageMasterAPI.GetTransitionId(row.TransitionSettingId, Now)
           orderby row.Priority descending
           select new SpecialPageButtonDto(row.Priority, kind, row.ButtonText, row.ButtonDescText, target, page.SpecialPageKey,
               row.ButtonBg, IsLocked(kind, target, row.TransitionSettingId), _collecting.ExchangeId, _collecting.Count,
               kind == SpecialPageContentKind.Awakening && !TutorialAPI.IsCompleted(TutorialType.CharaAwakening)),
    ];

    bool IsLocked(SpecialPageContentKind kind, int target, int transitionSettingId) => kind switch
    {
        SpecialPageContentKind.Gacha => !GachaAPI.GetOpenGachas().Exists(gacha => gacha.GachaId == target),
        SpecialPageContentKind.Awakening => !CharacterAwakeningStore.IsAwakeningOpen,
        SpecialPageContentKind.Scratch => !SpecialPageMasterAPI.HasTransition(transitionSettingId, Now),
        _ => false,
    };

    /// <summary>Picks one of the page's couriers at random.</summary>
    SpecialPageCharacterDTO? PickCharacter(SpecialPageEntity page)
    {
        var images = SpecialPageMasterAPI.GetCharacter(page.SpecialPageId) is { } term
            ? SpecialPageMasterAPI.GetCharacterImages(term.CharacterImageId) : [];
        if (images.Count == 0) return null;
        var image = images[Dice.Shared.Range(0, images.Count)];
        _talk = image.StoryPath;
        var voices = SpecialPageMasterAPI.GetVoices(image.VoiceId);
        return new($"OutGame/SpecialPage/{page.SpecialPageKey}/{(IsCountdown ? "Countdown" : "Main")}/{image.CharacterImagePath}",
            voices.Count == 0 ? "" : voices[Dice.Shared.Range(0, voices.Count)].VoicePath);
    }

    void OnRefreshTimer(RefreshSpecialPageTimerAction action)
    {
        if (CurrentPage is not { } page)
        {
            TimerUpdated.Publish(null);
            return;
        }
        var left = Remaining(page);
        TimerUpdated.Publish(new(IsCountdown, left.Days, left.Hours, left.Minutes, left.Seconds, page.SpecialPageTransitionButtonPath, IsSeen,
            _collecting.ExchangeId, _collecting.Count));
    }
}
