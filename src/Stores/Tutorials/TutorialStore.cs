using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Guides the player through the tutorial, and explains each feature when they first come to it.</summary>
public sealed class TutorialStore : Singleton<TutorialStore>, IRefreshedStore
{
    readonly ReactiveProperty<TutorialStep> _step = new();

    public ReadOnlyReactiveProperty<TutorialStep> Step => _step;
    public Signal<Unit> Loaded { get; } = new();
    public Signal<Unit> MapFieldReady { get; } = new();

    /// <summary>The couriers have been drawn. The gacha for keepsakes follows.</summary>
    public Signal<(int GachaId, int GachaDetailId)> CardGachaRequested { get; } = new();
    public Signal<Unit> TutorialGachaFinished { get; } = new();
    public Signal<IReadOnlyList<HelpPage>> HelpPagesRequested { get; } = new();

    /// <summary>Also published if the player has seen the tutorial before, so that code that waits for it continues.</summary>
    public Signal<TutorialType> TutorialCompleted { get; } = new();

    public bool IsArrowShowing { get; private set; }
    public bool IsGachaStep => _step.Value is TutorialStep.GachaChara or TutorialStep.GachaCard;
    public bool IsDeckStep => _step.Value is TutorialStep.Deck;
    public static bool IsOpeningStoryWatched => StatusAPI.GetIsWatchedOpeningStory();
    public static bool IsFirstDownloadDone => StatusAPI.GetIsFirstBundleDownLoad();

    public void Initialize()
    {
        ReadStep();
        IsArrowShowing = false;
        Loaded.Publish();
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<AdvanceTutorialStepAction>(_ => AdvanceStep());
        bus.Register<SetOpeningStoryWatchedAction>(action => StatusAPI.SetIsWatchedOpeningStory(action.Watched));
        bus.Register<TutorialMapReadyAction>(_ => MapFieldReady.Publish());
        bus.Register<ApplyTutorialGachaResultAction>(action => ApplyGachaResult(action.Results));
        bus.Register<ShowHelpPagesAction>(action => ShowHelpPages(action.HelpId));
        bus.Register<ShowTutorialAction>(action => ShowTutorialIfNew(action.TutorialId));
        bus.Register<MarkTutorialDoneAction>(action => TutorialAPI.SetCompleted(action.TutorialId, true));
        bus.Register<CompleteTutorialAction>(action => TutorialCompleted.Publish(action.TutorialId));
        bus.Register<TutorialArrowShownAction>(_ => IsArrowShowing = true);
        bus.Register<TutorialArrowHiddenAction>(_ => IsArrowShowing = false);
    }

    public void AdvanceStep()
    {
        StatusAPI.AdvanceTutorialStatus();
        ReadStep();
    }

    void ReadStep() => _step.Value = (TutorialStep)StatusAPI.GetTutorialStatus();

    /// <summary>
    /// Saves the results of the gacha, the tutorial's step and the history in one transaction, so that a crash can neither lose nor double anything.
    /// </summary>
    void ApplyGachaResult(IReadOnlyList<GachaResultItemDto> results)
    {
        ReadStep();
        // Ignore the results of other gachas, and a second tap.
        if (!IsGachaStep) return;
        var drawn = _step.Value;
        RecordStore.Instance.InTransaction(() =>
        {
            foreach (var result in results)
            {
                switch ((ItemType)result.ItemType)
                {
                    case ItemType.Character:
                        CharacterAPI.Acquire(result.ItemId, isGacha: true, result.GachaDetailId, sendLog: true);
                        HideoutAPI.GrantHideoutCharacter(result.ItemId);
                        break;
                    case ItemType.SupportCard:
                        SupportCardAPI.Acquire(result.ItemId, isGacha: true, result.GachaDetailId, sendLog: true);
                        break;
                }
            }
            StatusAPI.AdvanceTutorialStatus();
            PlayerMissionAPI.AddProgressByKey(MissionKeys.Gacha, results.Count > 0 ? results[0].GachaId : 0, amount: results.Count);
            GachaHistoryAPI.AddHistory(results);
        });
        if (drawn == TutorialStep.GachaChara) RequestCardGacha();
        else TutorialGachaFinished.Publish();
        ReadStep();
    }

    void RequestCardGacha()
    {
        var gacha = CommonConstants.GetInt("tutorial_card_gacha_id");
        var isOpen = GachaAPI.FindGacha(gacha, onlyOpen: true) is not null;
        var detail = isOpen ? GachaAPI.GetDetailsOfGacha(gacha).Find(detail => !GachaAPI.IsImmediateTicket(detail.CostItemType)) : null;
        if (detail is null) Log.Error($"the tutorial's gacha for keepsakes is not open: {gacha}");
        else CardGachaRequested.Publish((detail.GachaId, detail.GachaDetailId));
    }

    public void ShowTutorialIfNew(TutorialType tutorial)
    {
        if (TutorialAPI.IsCompleted(tutorial)) TutorialCompleted.Publish(tutorial);
        else if (TutorialMasterAPI.GetPages((int)tutorial).Count > 0)
        {
            TutorialAPI.SetCompleted(tutorial, true);
            ShowHelpPages(tutorial);
        }
    }

    public void ShowHelpPages(TutorialType help)
    {
        var pages = TutorialMasterAPI.GetPages((int)help);
        if (pages.Count > 0)
            HelpPagesRequested.Publish([.. pages.Select(page => new HelpPage(help, (TutorialContentType)page.Type, page.Phase, page.Title,
                page.Message, page.Path))]);
    }
}
