/*
 * Wires the buttons over a marathon's map and slides them in when the map is ready. Setup reads
 * the event from MarathonEventModel, so that model must be initialized first. A tap on the banner
 * only publishes a request; the menu popup is created when the map model answers with
 * MenuInfoReady. Show runs once, after the first map state has come and the loading screen has
 * gone, and fills the banner.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Event.Marathon;

/// <summary>The user interface over the map of a marathon: its buttons, and the banner that opens its menu.</summary>
public sealed class MarathonEventMapUIView : SimpleViewBase
{
    CommonButton _mapButton = null!, _helpButton = null!;
    EventButtons _buttons = null!;
    MarathonEventMenuButtonView _marathonEventBannerButton = null!;
    [States("Show", "Hide")]
    ClipPlayer _animation = null!;

    static MarathonMapModel Map => MarathonMapModel.Instance;
    static int EventId => MarathonEventModel.Instance.CurrentMarathonId;

    public override void Setup()
    {
        _mapButton.OnClickOnce.Subscribe(_ => GoToHomeMap()).AddTo(this);
        _buttons.Setup(EventKind.Marathon, EventId);
        _helpButton.Node.Active = MarathonMasterAPI.GetMarathonEntity(EventId) is { IsSplitRanking: true };
        _helpButton.WhenTapped(() => EventBus.Instance.Publish(new ShowHelpPagesAction(TutorialType.MarathonEventSplitRankingHowTo)));
        _marathonEventBannerButton.ButtonInput.WhenTapped(() => EventBus.Instance.Publish(new MarathonOpenMenuAction()));
        Map.MenuInfoReady.Subscribe(menu => AppServices.PopupProvider.Provide<MarathonEventMenuPopup>().Setup(menu)).AddTo(this);
        Map.MapStateChanged.Take(1).Subscribe(_ => LoadingScreen.WhenGone(this, Show)).AddTo(this);
    }

    static void GoToHomeMap() => SceneNavigator.ChangeScene(new MapSceneContext());

    void Show()
    {
        var marathons = EventBanners.Get().Where(home => home.Kind == EventKind.Marathon && home.State == EventPhase.Open);
        // With no open banner for this event, the buttons still appear, but the banner button is
        // not set up.
        if (marathons.FirstOrDefault(home => home.EventId == EventId) is { } banner)
        {
            // During maintenance the player is sent to the home map, and the return skips the Show
            // animation.
            if (banner.IsMaintenance)
            {
                GoToHomeMap();
                return;
            }
            _marathonEventBannerButton.Setup(banner);
        }
        _animation.Play("Show");
    }
}

/// <summary>The banner of a marathon with the time that is left.</summary>
public sealed class MarathonEventMenuButtonView : Component
{
    CommonButton _button = null!;
    Image _banner = null!;
    Node _term = null!;
    Text _lastDateNumberText = null!, _lastDateUnitText = null!;

    public CommonButton ButtonInput => _button;

    public void Setup(IEventDto run)
    {
        _banner.Sprite = ResourceLoader.LoadEventBanner(EventKind.Marathon, run.EventId);
        ShowTerm(run);
        // Reads Term from the same run each time, so the remaining time changes without another
        // Setup.
        this.RefreshRegularly(() => ShowTerm(run));
    }

    void ShowTerm(IEventDto run)
    {
        (_lastDateNumberText.Value, _lastDateUnitText.Value) = run.Term;
        // An empty value hides the whole term node, not just the number.
        _term.Active = run.Term.Value != "";
    }
}
