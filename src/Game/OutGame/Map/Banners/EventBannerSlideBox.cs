/*
 * Feeds events to a self-advancing slide box and reports which one was tapped. SetEvents stores
 * the pages that CreateItems hands to the box, and a tap travels from the model's OnTap to
 * OnSelectEvent, where the owner decides what to do.
 */
using Shared.Audio;

namespace Ostra.OutGame.Map;

public sealed record EventBannerContent(IEventDto Home) : ISlideBoxContent
{
    /// <summary>
    /// Combines kind and event id, so that events of different kinds with the same id stay distinct
    /// while ids are below a million: kind 2 with event 15 gives 2000015.
    /// </summary>
    int ISlideBoxContent.Id => (int)Home.Kind * 1_000_000 + Home.EventId;
}

public sealed class EventBannerSlideBoxModel : SlideBoxModel<EventBannerContent>
{
    List<EventBannerContent> _homes = [];

    protected override bool IsAutoSlide => true;
    protected override List<EventBannerContent> CreateItems() => _homes;

    public void SetEvents(IEnumerable<IEventDto> homes)
    {
        // Must be replaced before ShowItems, as CreateItems only returns this list.
        _homes = [.. homes.Select(home => new EventBannerContent(home))];
        ShowItems();
    }
}

public sealed class EventBannerSlideBoxController : SlideBoxController<EventBannerSlideBoxModel, EventBannerContent, EventBannerContentView>
{
    readonly Subject<IEventDto> _onSelectEvent = new();

    public Observable<IEventDto> OnSelectEvent => _onSelectEvent;

    protected override void BindModel()
    {
        base.BindModel();
        _model.OnTap.Subscribe(content => _onSelectEvent.OnNext(content.Home)).AddTo(this);
    }
}

/// <summary>One of several events. Only the one in the middle has a balloon.</summary>
public sealed class EventBannerContentView : ContentView<EventBannerContent>
{
    EventBannerView _view = null!;

    public override void SetData(EventBannerContent content, Action? onTap)
    {
        base.SetData(content, () =>
        {
            onTap?.Invoke();
            AudioMixerOperator.PlaySe(SoundCatalogue.Se.Select);
        });
        _view.Setup(content.Home, tellsOfNew: true);
    }

    protected override void OnSlideStart(bool toCenter) => _view.HideAllBalloons();

    protected override void OnSlideEnd(bool toCenter)
    {
        if (toCenter) _view.SetContentsStateView();
        else _view.HideAllBalloons();
    }
}
