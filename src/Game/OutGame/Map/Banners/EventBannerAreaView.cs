using Ostra.OutGame.Event;
using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>The banners of events on the map. With more than two events, the first has a banner of its own and the others take turns.</summary>
public sealed class EventBannerAreaView : SimpleViewBase
{
    const int MaxSeparateBanners = 2;

    EventBannerSlideBoxController _eventBannerSlideBoxController = null!;
    Node _eventBannerArea = null!;
    Template _eventBannerPrefab = null!;

    /// <summary>A new event to which the player should be led, and its banner.</summary>
    public (Node Banner, IEventDto Home)? Guide { get; private set; }

    public override void Setup() =>
        MapStore.Instance.ProgressUpdated.Take(1).Subscribe(_ => Show([.. EventBanners.Get().Where(home => home.State == EventPhase.Open)]))
            .AddTo(this);

    void Show(IReadOnlyList<IEventDto> homes)
    {
        _eventBannerSlideBoxController.Node.Active = homes.Count > MaxSeparateBanners;
        if (homes.Count > MaxSeparateBanners)
        {
            // Marathon events that are repeated come last, idle events before them.
            var ordered = homes.OrderBy(home => home is MarathonEventBannerDto { IsRevival: true })
                .ThenBy(home => home.Kind == EventKind.Idle).ToList();
            var model = new EventBannerSlideBoxModel();
            _eventBannerSlideBoxController.Init(model);
            _eventBannerSlideBoxController.OnSelectEvent.Subscribe(EventHomes.Enter).AddTo(this);
            model.SetEvents(ordered.Skip(1));
            homes = [ordered[0]];
        }
        foreach (var home in homes.Reverse()) Add(home);
    }

    void Add(IEventDto home)
    {
        var banner = _eventBannerPrefab.Create<EventBannerView>(_eventBannerArea);
        banner.Setup(home);
        banner.ButtonInput.WhenTapped(() => EventHomes.Enter(home));
        // New players aren't led to a marathon event before they have beaten the first boss.
        var isItsTime = home.Kind != EventKind.Marathon || MapStore.Instance.CurrentCountry != CountryType.Japan
            || MapStore.Instance.IsFirstBossCleared;
        if (isItsTime && home is { IsNew: true, IsLocked: false, IsMaintenance: false }) Guide = (banner.Node, home);
    }
}
