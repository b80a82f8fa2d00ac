namespace Ostra.UI;

/// <summary>
/// Lets the player move a picture, and zoom it with two fingers or the wheel. A double tap resets
/// it. The picture must lie inside the node of this component, which receives the touches.
/// </summary>
[Needs(typeof(Pointer))]
public sealed class PictureMover : Component
{
    const float MinScale = 5f / 7, MaxScale = 2, WheelStep = 1.12f, DoubleTapSeconds = .5f, ReturnSeconds = .3f;

    /// <summary>How far the picture's centre may be moved from its original position.</summary>
    static readonly Vector2 Range = new(260, 460);

    Pointer _pointer = null!;
    Node _picture = null!;
    Vector2 _offset;
    float _scale = 1, _fingerDistance;
    double _lastTap;
    Tween? _return;

    /// <summary>Whether the picture is fixed. Locking it moves it back to its original position and size.</summary>
    public bool IsLocked
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Input.MultiTouch = !value;
            if (value) Return();
        }
    } = true;

    protected override void OnCreate()
    {
        _pointer.Drag.Where(_ => !IsLocked && Input.Touches.Count < 2).Subscribe(e => Show(_offset + e.Delta, _scale)).AddTo(this);
        _pointer.Wheel.Where(_ => !IsLocked).Subscribe(e => Show(_offset, _scale * MathF.Pow(WheelStep, e.Delta.Y))).AddTo(this);
        _pointer.Click.Where(_ => !IsLocked).Subscribe(_ => OnTap()).AddTo(this);
    }

    protected override void OnHide()
    {
        if (!IsLocked) Input.MultiTouch = false;
    }

    void OnTap()
    {
        if (Time.Now - _lastTap < DoubleTapSeconds) Return();
        _lastTap = Time.Now;
    }

    protected override void OnUpdate()
    {
        if (IsLocked || PopupProvider.Instance.HasPopup || Input.Touches is not [var first, var second, ..])
        {
            _fingerDistance = 0;
            return;
        }
        var distance = Vector2.Distance(first.Position, second.Position);
        if (_fingerDistance > 0) Show(_offset, _scale * distance / _fingerDistance);
        _fingerDistance = distance;
        _lastTap = 0;
    }

    void Return()
    {
        _return?.Kill();
        var at = _offset;
        var scale = _scale;
        _return = Tween.Value(1f, 0f, ReturnSeconds, part => Put(at * part, 1 + (scale - 1) * part)).Ease(Ease.OutSine).Of(Node);
    }

    void Show(Vector2 at, float scale)
    {
        _return?.Kill();
        Put(Vector2.Clamp(at, -Range, Range), Math.Clamp(scale, MinScale, MaxScale));
    }

    void Put(Vector2 at, float scale)
    {
        _offset = at;
        _scale = scale;
        _picture.Box!.Anchored = at;
        _picture.Place.LocalScale = new(scale, scale, 1);
    }
}
