namespace Ostra.OutGame.Map;

/// <summary>The banner of an event: how long it goes on, and a balloon with what is new there.</summary>
public sealed class EventBannerView : Component
{
    Image _banner = null!;
    Node _term = null!, _openBalloon = null!, _lockObject = null!, _stop = null!, _boss = null!, _story = null!, _max = null!, _new = null!;
    Text _balloonText = null!, _prefixText = null!, _lastDateNumberText = null!, _lastDateUnitText = null!;
    CommonButton? _button;
    EventBannerBadge _state;
    bool _canBeOpen;

    /// <summary>A banner that slides is tapped by itself.</summary>
    public CommonButton ButtonInput => _button!;

    /// <param name="tellsOfNew">Among several, a new event has its own mark.</param>
    public void Setup(IEventDto home, bool tellsOfNew = false)
    {
        var (number, unit) = home.Term;
        _banner.Sprite = ResourceLoader.LoadEventBanner(home.Kind, home.EventId);
        _lockObject.Active = home.IsLocked;
        _term.Active = unit != "";
        _prefixText.Node.Active = number != "";
        _balloonText.Value = home.BalloonText;
        _lastDateNumberText.Value = number;
        _lastDateUnitText.Value = unit;
        _state = tellsOfNew && home.IsNew ? EventBannerBadge.New : home.BannerState;
        _canBeOpen = home.RemainingSeconds >= 0 && !home.IsMaintenance && home.BannerState == EventBannerBadge.None;
        SetContentsStateView();
    }

    public void SetContentsStateView()
    {
        _openBalloon.Active = _state == EventBannerBadge.None && _canBeOpen;
        _stop.Active = _state == EventBannerBadge.Stop;
        _boss.Active = _state == EventBannerBadge.Boss;
        _story.Active = _state == EventBannerBadge.Story;
        (_max.Active, _new.Active) = (_state == EventBannerBadge.Max, _state == EventBannerBadge.New);
    }

    public void HideAllBalloons()
    {
        foreach (var balloon in (ReadOnlySpan<Node>)[_openBalloon, _stop, _boss, _story, _max, _new]) balloon.Active = false;
    }
}
