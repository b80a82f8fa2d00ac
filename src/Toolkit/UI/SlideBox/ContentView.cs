namespace Shared.UI;

/// <summary>A page of a slide box. It shows an item, reports taps, and moves from slot to slot.</summary>
public abstract class ContentView<TData> : Component where TData : class, ISlideBoxContent
{
    static readonly TimeSpan TapGuard = TimeSpan.FromSeconds(1);

    Button? _button;

    /// <summary>Distance from slot to slot.</summary>
    protected float _size;
    protected float _noCenterScale = .8f, _duration = .3f;
    protected TData? _data;
    Action? _onTap;
    double _swipedAt = double.NegativeInfinity;
    Tween? _slide;
    TimeSpan _clickInterval;

    public bool IsPlaying { get; private set; }

    /// <summary>
    /// Ignores hasty taps, as the player can't have seen yet which page has appeared there. After a swipe, players expect the page.
    /// </summary>
    Observable<Unit> Taps => _button!.Clicked.Where(_ => !Input.IsHasty || Time.RealNow - _swipedAt < 1);

    public Observable<Unit> OnClickDefendChattering => Taps.ThrottleFirst(_clickInterval);

    protected override void OnCreate()
    {
        _button ??= Node.Get<Button>();
        if (_button is not null) Taps.ThrottleFirst(TapGuard).Subscribe(_ => _onTap?.Invoke()).AddTo(this);
    }

    /// <summary>Tells the page that the player has just swiped, so that it accepts hasty taps for a second.</summary>
    public void NoteSwipe() => _swipedAt = Time.RealNow;

    public void Setup(int milliseconds) => _clickInterval = TimeSpan.FromMilliseconds(milliseconds);

    public virtual void SetData(TData data, Action? onTap) => (_data, _onTap) = (data, onTap);

    public virtual void Slide(int from, int to, bool immediate)
    {
        Stop();
        var toCenter = to == 0;
        if (immediate)
        {
            Put(to);
            OnSlideStart(toCenter);
            OnSlideEnd(toCenter);
            return;
        }
        IsPlaying = true;
        Put(from);
        OnSlideStart(toCenter);
        _slide = new Sequence()
            .Then(Box.MoveAnchored(new(_size * to, Box.Anchored.Y), _duration))
            .With(Node.Scale(new Vector3(ScaleAt(to)), _duration))
            .Of(Node)
            .OnEnd(() =>
            {
                OnSlideEnd(toCenter);
                IsPlaying = false;
            });
    }

    /// <summary>Ends a running slide at once, at its target.</summary>
    public void Stop()
    {
        _slide?.Complete();
        _slide = null;
        IsPlaying = false;
    }

    protected virtual void OnSlideStart(bool toCenter) { }
    protected virtual void OnSlideEnd(bool toCenter) { }

    void Put(int slot)
    {
        Box.Anchored = new(_size * slot, Box.Anchored.Y);
        Place.LocalScale = new(ScaleAt(slot));
    }

    float ScaleAt(int slot) => slot == 0 ? 1 : _noCenterScale;
}
