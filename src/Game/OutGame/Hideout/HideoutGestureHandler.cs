using Shared.Audio;

namespace Ostra.OutGame.Hideout;

public enum GestureBlockMode
{
    None,
    All,
    /// <summary>Elements can be tapped and carried, but the view stays where it is.</summary>
    OtherThanLayoutPositionUpdate,
}

/// <summary>Handles touches and the mouse in the room. It is behind all buttons, so it gets no gesture that begins on one.</summary>
[Needs(typeof(Pointer), typeof(HitBox))]
public sealed class HideoutGestureHandler : Component
{
    const float LongPressSeconds = 1.5f;

    HideoutCameraOperator _hideoutCameraOperator = null!;
    Pointer _pointer = null!;
    readonly Subject<LayoutElementView> _taps = new(), _longPresses = new();
    readonly Subject<(LayoutElementView, Vector2)> _drags = new();

    /// <summary>The finger's latest positions. The step between the last two gives the speed of a flick.</summary>
    readonly RingBuffer<Vector2> _trail = new(3);
    int _trailLength;
    /// <summary>The length of the frame of the last step, in sixtieths of a second.</summary>
    float _stepSixtieths;

    LayoutElementView? _pressed;
    Vector2 _grabOffset;
    float _heldSeconds, _pinchStartDistance;
    double _lastBackgroundTap;
    bool _isMoving;
    /// <summary>Whether there was a pinch. Dragging is ignored then until all fingers are lifted.</summary>
    bool _hasPinched;

    /// <summary>Finds the element at a world position. The selected one takes precedence.</summary>
    public Func<Vector2, LayoutElementView?, LayoutElementView?> Selector { get; set; } = (_, _) => null;

    /// <summary>The selected element, the only one that can be dragged.</summary>
    public LayoutElementView? Selected { get; set; }
    public bool IsEditMode { get; set; }
    public GestureBlockMode BlockMode { get; set; } = GestureBlockMode.All;

    public Observable<LayoutElementView> Taps => _taps;
    public Observable<LayoutElementView> LongPresses => _longPresses;

    /// <summary>The dragged element, and the world position to which its corner should move.</summary>
    public Observable<(LayoutElementView Element, Vector2 To)> Drags => _drags;

    /// <summary>
    /// Called before a tap reaches an element, with its world position. Returns whether the tap was on a guest, as guests aren't elements of the room.
    /// </summary>
    public Func<Vector2, bool> TapGuest { get; set; } = _ => false;

    protected override void OnCreate()
    {
        _pointer.Down.Subscribe(OnDown).AddTo(this);
        _pointer.Drag.Subscribe(OnDrag).AddTo(this);
        _pointer.EndDrag.Subscribe(e =>
        {
            if (_isMoving || e.IsCancelled) OnLetGo();
            else OnTap(e.Position);
        }).AddTo(this);
        _pointer.Click.Subscribe(e => OnTap(e.Position)).AddTo(this);
        _pointer.Wheel.Where(_ => BlockMode == GestureBlockMode.None)
            .Subscribe(e => _hideoutCameraOperator.WheelZoom(e.Delta.Y, e.Position)).AddTo(this);
    }

    /// <summary>Allows gestures again. While an element is selected, the camera stays where it is.</summary>
    public void Free() => BlockMode = Selected is null ? GestureBlockMode.None : GestureBlockMode.OtherThanLayoutPositionUpdate;

    /// <summary>The room can't be touched while the popup is open.</summary>
    public void BlockWhileOpen(BasePopup popup)
    {
        BlockMode = GestureBlockMode.All;
        popup.OnClose.Take(1).Subscribe(_ => Free()).AddTo(this);
    }

    protected override void OnShow() => Input.MultiTouch = true;
    protected override void OnHide() => Input.MultiTouch = false;

    void OnDown(PointerEvent e)
    {
        _pressed = null;
        _heldSeconds = 0;
        _isMoving = false;
        TakeFlick();
        if (BlockMode == GestureBlockMode.All) return;
        var at = _hideoutCameraOperator.ToWorld(e.Position);
        _pressed = Selector(at, Selected);
        // In edit mode, pressing an element plays a sound; otherwise pressing the empty room does, as elements have sounds of their own.
        if (IsEditMode == _pressed is not null) AudioMixerOperator.PlaySe(SoundCatalogue.Se.Select);
        if (_pressed is not null) _grabOffset = new Vector2(_pressed.Place.Position.X, _pressed.Place.Position.Y) - at;
    }

    void OnDrag(PointerEvent e)
    {
        var isAlone = BlockMode != GestureBlockMode.All && Input.Touches.Count < 2 && !_hasPinched;
        var isCarrying = IsEditMode && _pressed is not null && _pressed == Selected;
        // A tap may slip a little. The room doesn't make up for this way afterwards, as it would jump.
        if (isAlone && !isCarrying && !_isMoving && Vector2.Distance(e.PressPosition, e.Position) < Input.MaxClickSlip) return;
        _isMoving = true;
        if (!isAlone) return;
        if (isCarrying) _drags.OnNext((_pressed!, _hideoutCameraOperator.ToWorld(e.Position) + _grabOffset));
        else if (BlockMode == GestureBlockMode.None)
        {
            _trail.Add(e.Position);
            _trailLength++;
            _stepSixtieths = GestureTime.FrameSixtieths;
            _hideoutCameraOperator.Pan(e.Position - e.Delta, e.Position);
        }
    }

    void OnLetGo()
    {
        // A tap right after a flick counts as a double tap.
        if (BlockMode == GestureBlockMode.None && _hideoutCameraOperator.TryApplyFlick(TakeFlick())) _lastBackgroundTap = Time.Now;
    }

    /// <summary>Returns the finger's last step, as long as it would be at 60 frames a second, and clears the trail.</summary>
    Vector2 TakeFlick()
    {
        // The buffer returns the newest position first, then the others from the oldest on. So the last one is the second newest.
        Vector2[] places = [.. _trail];
        var flick = _trailLength > 1 ? (places[0] - places[^1]) / _stepSixtieths : default;
        _trail.Clear();
        _trailLength = 0;
        return flick;
    }

    void OnTap(Vector2 screen)
    {
        if (BlockMode == GestureBlockMode.All || _heldSeconds > LongPressSeconds) return;
        if (!IsEditMode && _pressed is not LayoutElementCharacterView { HasPresent: true }
            && TapGuest(_hideoutCameraOperator.ToWorld(screen))) return;
        var isOnElement = _pressed.IsAlive();
        if (isOnElement) _taps.OnNext(_pressed!);
        // Outside of edit mode, a double tap also works on elements, as a full room has hardly any free space.
        if (BlockMode != GestureBlockMode.None || isOnElement && IsEditMode) return;
        if (Time.Now - _lastBackgroundTap < Input.DoubleClickSeconds) _hideoutCameraOperator.MoveCameraAutoSize(screen);
        _lastBackgroundTap = Time.Now;
    }

    protected override void OnUpdate()
    {
        if (BlockMode == GestureBlockMode.None && Input.Touches is [var first, var second, ..]) Pinch(first.Position, second.Position);
        else if (_pinchStartDistance > 0)
        {
            _pinchStartDistance = 0;
            _hideoutCameraOperator.EndPinch();
        }
        if (Input.Touches.Count == 0) _hasPinched = false;
        // The next press may be on a button, which this component doesn't notice.
        if (!Input.IsDown) _pressed = null;
        if (IsEditMode || _isMoving || !_pressed.IsAlive() || _heldSeconds > LongPressSeconds) return;
        _heldSeconds += Time.Delta;
        if (_heldSeconds > LongPressSeconds) _longPresses.OnNext(_pressed);
    }

    void Pinch(Vector2 first, Vector2 second)
    {
        var distance = Vector2.Distance(first, second);
        if (_pinchStartDistance == 0) _pinchStartDistance = distance;
        TakeFlick();
        _pressed = null;
        _lastBackgroundTap = 0;
        _hasPinched = true;
        _hideoutCameraOperator.PinchZoom(_pinchStartDistance, distance, (first + second) / 2);
    }
}
