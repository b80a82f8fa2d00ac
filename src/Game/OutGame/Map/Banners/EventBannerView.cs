namespace Ostra.OutGame.Map;

/// <summary>The banner of an event: how long it goes on, and a balloon with what is new there.</summary>
public sealed class EventBannerView : Component
{
    Image _banner = null!;
    Node _term = null!, _openBalloon = null!, _lockObject = null!, _stop = null!, _boss = null!, _story = null!, _max = null!, _new = null!;
    Text _balloonText = null!, _prefixText = null!, _lastDateNumberText = null!, _lastDateUnitText = null!;
    CommonButton? _button;
    EventBannerBadge _state;
    IEventDto? _home;
    bool _areBalloonsHidden;

    /// <summary>The button of a single banner. In the slide box there is none, as the box handles taps.</summary>
    public CommonButton ButtonInput => _button!;

    protected override void OnCreate() => this.RefreshRegularly(() =>
    {
        if (_home is null) return;
        ShowTerm(_home);
        if (!_areBalloonsHidden) SetContentsStateView();
    });

    /// <param name="tellsOfNew">Whether a new event gets a badge that says so, as in the slide box.</param>
    public void Setup(IEventDto home, bool tellsOfNew = false)
    {
        _home = home;
        _banner.Sprite = ResourceLoader.LoadEventBanner(home.Kind, home.EventId);
        _lockObject.Active = home.IsLocked;
        _balloonText.Value = home.BalloonText;
        _state = tellsOfNew && home.IsNew ? EventBannerBadge.New : home.BannerState;
        ShowTerm(home);
        SetContentsStateView();
    }

    void ShowTerm(IEventDto home)
    {
        var (number, unit) = home.Term;
        _term.Active = unit != "";
        _prefixText.Node.Active = number != "";
        _lastDateNumberText.Value = number;
        _lastDateUnitText.Value = unit;
    }

    public void SetContentsStateView()
    {
        _areBalloonsHidden = false;
        var isOn = _home is { RemainingSeconds: >= 0 };
        var canBeOpen = _home is { IsMaintenance: false, BannerState: EventBannerBadge.None };
        bool Shows(EventBannerBadge state) => isOn && _state == state;
        _openBalloon.Active = Shows(EventBannerBadge.None) && canBeOpen;
        _stop.Active = Shows(EventBannerBadge.Stop);
        _boss.Active = Shows(EventBannerBadge.Boss);
        _story.Active = Shows(EventBannerBadge.Story);
        _max.Active = Shows(EventBannerBadge.Max);
        _new.Active = Shows(EventBannerBadge.New);
    }

    public void HideAllBalloons()
    {
        _areBalloonsHidden = true;
        foreach (var balloon in (ReadOnlySpan<Node>)[_openBalloon, _stop, _boss, _story, _max, _new]) balloon.Active = false;
    }
}
