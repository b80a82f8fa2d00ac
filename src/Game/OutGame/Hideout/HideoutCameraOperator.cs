using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>Moves the camera in the hideout: by dragging, flicking and zooming. It stays within the room as far as possible.</summary>
public sealed class HideoutCameraOperator : Component
{
    /// <summary>The height of the camera in the normal view, in world units. The floor is right above the footer then.</summary>
    const float RestingHeight = 17.4f;
    const float EditSize = 27.75f, MaxHalfWidth = 66.8f * .461f, ZoomSeconds = .6f;
    const float MinPinchPixels = 10, MinPinchStepPixels = 3;
    /// <summary>The seconds in which the camera covers about 2/3 of the way to the size that fingers or the wheel have chosen.</summary>
    const float FollowSeconds = .06f;
    /// <summary>The value of `MoveSpeed` at which the room moves exactly with the finger.</summary>
    const float EvenSpeed = 3.5f;

    Camera _worldCamera = null!;
    /// <summary>How much of the screen is covered from below: by buttons, and by the lists of the editor.</summary>
    float _buttonPart, _panelPart;
    float _coveredPart, _lastPinch;
    /// <summary>The camera's size, or the target of the running zoom.</summary>
    float _size;
    bool _isEditing;
    Tween? _move, _zoom;
    /// <summary>While the camera follows fingers or the wheel to its new size: the position on the screen that stays in place.</summary>
    Vector2? _fixedPoint;

    /// <summary>Whether the view is changing for edit mode or a full view, so that gestures are ignored.</summary>
    public bool Locked { get; private set; }

    static RoomSettings Room => RoomSettings.Current;
    static float RoomHeight => GridCoordinates.Height * GridCoordinates.YSize + Room.BackGroundHigh;
    float NormalSize => _isEditing ? EditSize : Room.MaxPitch;
    float MaxSize => MaxHalfWidth / _worldCamera.Aspect;

    public Vector2 ToWorld(Vector2 screen)
    {
        var at = _worldCamera.ToWorld(screen);
        return new(at.X, at.Y);
    }

    /// <summary>The middle of what can be seen of the room.</summary>
    public Vector2 Middle => ToWorld(new(Camera.Screen.X / 2, Camera.Screen.Y * (1 + _coveredPart) / 2));

    public void ResetCamera()
    {
        Stop();
        Locked = false;
        _worldCamera.Size = _size = NormalSize;
        _coveredPart = _buttonPart;
        Show(new((GridCoordinates.Left + GridCoordinates.Right) / 2, RestingHeight));
    }

    /// <summary>Zooms from the whole house into the room. This is smooth, as everything has already been drawn at the start.</summary>
    public void Arrive()
    {
        ResetCamera();
        var at = At;
        // The tween only sets its first value after the delay.
        SetSize(MaxSize);
        _zoom = Tween.Value(MaxSize, NormalSize, 1.8f, SetSize).Ease(Ease.InOutSine).Delay(.1f).Of(Node);

        void SetSize(float size)
        {
            _worldCamera.Size = size;
            Show(at);
        }
    }

    /// <summary>Moves the room along with the finger.</summary>
    public void Pan(Vector2 from, Vector2 to)
    {
        if (Locked) return;
        _move?.Kill();
        Show(At + (ToWorld(from) - ToWorld(to)) * (Room.MoveSpeed / EvenSpeed));
    }

    /// <param name="lastStep">The finger's last movement before it was lifted, in pixels per sixtieth of a second.</param>
    /// <returns>False if the finger had stopped, or if the view is locked.</returns>
    public bool TryApplyFlick(Vector2 lastStep)
    {
        if (Locked || lastStep == default) return false;
        Glide(-lastStep * Room.CameraFlickSpeed, 1.5f);
        return true;
    }

    void Glide(Vector2 offset, float seconds)
    {
        _move?.Kill();
        var to = Clamp(At + offset);
        _move = Tween.Value(At, to, seconds, Show).Ease(Ease.OutQuart).Of(Node);
    }

    /// <summary>Zooms by the distance between two fingers, at first and now.</summary>
    /// <param name="middle">The point between the fingers, which stays in place.</param>
    public void PinchZoom(float start, float current, Vector2 middle)
    {
        if (Locked) return;
        var change = start - current;
        var step = start - current - _lastPinch;
        if (MathF.Abs(change) < MinPinchPixels || MathF.Abs(step) < MinPinchStepPixels) return;
        _lastPinch = change;
        Follow(_size + step * Room.PitchSpeed, middle);
    }

    public void EndPinch() => _lastPinch = 0;

    /// <param name="notches">Steps of the wheel, positive away from the player.</param>
    /// <param name="middle">The position of the mouse, which stays in place.</param>
    public void WheelZoom(float notches, Vector2 middle)
    {
        if (!Locked) Follow(_size * MathF.Pow(.88f, notches), middle);
    }

    /// <summary>Zooms to a size that may change again in every frame. A tween would start anew each time, and hardly move.</summary>
    void Follow(float size, Vector2 middle)
    {
        Stop();
        _size = Math.Clamp(size, Room.MinPitch, MaxSize);
        _fixedPoint = middle;
    }

    protected override void OnUpdate()
    {
        if (_fixedPoint is not { } middle) return;
        var at = At;
        var point = ToWorld(middle);
        var before = _worldCamera.Size;
        var size = float.Lerp(before, _size, 1 - MathF.Exp(-Time.Delta / FollowSeconds));
        if (MathF.Abs(size - _size) < _size / 1000)
        {
            size = _size;
            _fixedPoint = null;
        }
        _worldCamera.Size = size;
        Show(point + (at - point) * (size / before));
    }

    /// <summary>Returns to the normal zoom, with this point in the middle.</summary>
    public void MoveCameraAutoSize(Vector2 screen)
    {
        if (Locked || _size == NormalSize) return;
        var from = At;
        var to = ToWorld(screen);
        Zoom(NormalSize, part => from + (to - from) * part);
    }

    /// <param name="positionAt">Returns the camera's position after a part of the time.</param>
    void Zoom(float size, Func<float, Vector2> positionAt)
    {
        Stop();
        var from = _worldCamera.Size;
        var to = Math.Clamp(size, Room.MinPitch, MaxSize);
        _size = to;
        _zoom = Tween.Value(0f, 1f, ZoomSeconds, part =>
        {
            _worldCamera.Size = from + (to - from) * part;
            Show(positionAt(part));
        }).Ease(Ease.OutSine).Of(Node);
    }

    /// <summary>Moves the room to the free area above the editor's lists, or back.</summary>
    public void ChangeEditMode(bool isEditing)
    {
        _isEditing = isEditing;
        Cover(isEditing ? _panelPart : _buttonPart, NormalSize, isEditing ? EditHeight : RestingHeight);
    }

    /// <summary>While the buttons are hidden, the room can use the whole screen.</summary>
    public void ChangeFullView(bool isFull)
    {
        var isArriving = _worldCamera.Size > _size;
        var keepsHeight = _size < NormalSize || isFull && !isArriving;
        Cover(isFull ? 0 : _buttonPart, _size, keepsHeight ? At.Y : RestingHeight);
    }

    void Cover(float covered, float size, float height)
    {
        Locked = true;
        var from = _coveredPart;
        var start = At;
        var end = At with { Y = height };
        Zoom(size, part =>
        {
            _coveredPart = from + (covered - from) * part;
            return Vector2.Lerp(start, end, part);
        });
        _zoom!.OnEnd(() =>
        {
            Locked = false;
            // The player may have opened the page with the backdrops meanwhile, which changes the height.
            if (_isEditing && height != EditHeight) Glide(new(0, EditHeight - At.Y), ZoomSeconds);
        });
    }

    /// <summary>Whether the view in edit mode shows the wall, for choosing backdrops, instead of the floor.</summary>
    public bool ShowsWall
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (_isEditing && !Locked) Glide(new(0, EditHeight - At.Y), ZoomSeconds);
        }
    }

    float EditHeight => ShowsWall ? RoomHeight : 0;

    /// <summary>Moves the view if the element that the player drags would leave it.</summary>
    public void KeepInView(Bounds box)
    {
        var half = new Vector2(_worldCamera.Size * _worldCamera.Aspect, _worldCamera.Size);
        var low = At - half + new Vector2(0, 2 * half.Y * _coveredPart);
        var high = At + half;
        var offset = new Vector2(Beyond(box.Min.X, box.Max.X, low.X, high.X), Beyond(box.Min.Y, box.Max.Y, low.Y, high.Y));
        if (offset != default) Glide(offset, .3f);

        static float Beyond(float min, float max, float low, float high)
        {
            if (min < low) return min - low;
            return max > high ? max - high : 0;
        }
    }

    void Stop()
    {
        _move?.Kill();
        _zoom?.Kill();
        _fixedPoint = null;
    }

    Vector2 At => new(_worldCamera.Place.Position.X, _worldCamera.Place.Position.Y);

    void Show(Vector2 at) => _worldCamera.Place.Position = new(Clamp(at), _worldCamera.Place.Position.Z);

    Vector2 Clamp(Vector2 at)
    {
        var wide = _worldCamera.Size * _worldCamera.Aspect;
        var high = _worldCamera.Size;
        return new(Within(at.X, GridCoordinates.Left + wide, GridCoordinates.Right - wide),
            Within(at.Y, high * (1 - 2 * _coveredPart), RoomHeight - high));
    }

    // Where the view is larger than the room, the room lies in its middle.
    static float Within(float value, float low, float high) => low > high ? (low + high) / 2 : Math.Clamp(value, low, high);
}
