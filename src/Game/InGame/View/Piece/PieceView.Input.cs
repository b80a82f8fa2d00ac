namespace Ostra.InGame.View.Piece;

/// <summary>
/// This part handles touches. The piece leans towards the finger; if it is dragged far enough, it changes places with its neighbour.
/// </summary>
public partial class PieceView
{
    /// <summary>How far a drag must go to count as a swipe, in units of the reference screen.</summary>
    const float DragThreshold = 39;
    const float LeanBackDuration = .1f;

    Vector2 _pressPosition;
    bool _isPressed;
    protected bool _isTouchable;

    protected bool CanTouch =>
        _isTouchable && Board.IsInputEnabled && !Board.IsBoardLocked && !Board.IsEnemySkillRunning && Piece.IsTouchable;

    void OnBoardStateChanged(PieceState state) => _isTouchable = state == PieceState.Stay && Piece.CoverCountView.CurrentValue < 1;

    void BindInput()
    {
        if (_observableEventTrigger is not { } pointer) return;
        pointer.Down.Where(_ => CanTouch).Subscribe(OnPressed).AddTo(this);
        pointer.Up.Subscribe(OnReleased).AddTo(this);
        pointer.Drag.Where(_ => _isPressed && CanTouch && Piece.CanMove).Subscribe(OnDragged).AddTo(this);
    }

    void OnPressed(PointerEvent e)
    {
        _pressPosition = e.Position;
        _isPressed = true;
        PlayState("Press");
    }

    void OnReleased(PointerEvent e)
    {
        LeanBack();
        if (!_isPressed) return;
        _isPressed = false;
        PlayState(GetIdleStateName());
        if (CanTouch && !e.IsCancelled) OnTapped();
    }

    /// <summary>Called when the piece was pressed and released without a swipe.</summary>
    protected virtual void OnTapped() { }

    void OnDragged(PointerEvent e)
    {
        var drag = e.Position - _pressPosition;
        var isLevel = MathF.Abs(drag.X) > MathF.Abs(drag.Y);
        var length = isLevel ? drag.X : drag.Y;
        Lean(isLevel ? new(drag.X, 0) : new(0, drag.Y));
        if (MathF.Abs(length) <= DragThreshold) return;

        _isPressed = false;
        // SwipeDirection.Up means towards larger rows, which is down on the screen.
        var direction = (isLevel, length < 0) switch
        {
            (true, true) => SwipeDirection.Left,
            (true, false) => SwipeDirection.Right,
            (false, true) => SwipeDirection.Up,
            (false, false) => SwipeDirection.Down,
        };
        LeanBack();
        PlayState(GetIdleStateName());
        EventBus.Instance.Publish(new SwipePieceMessage(Piece, direction));
    }

    void Lean(Vector2 drag)
    {
        if (_imageTransform is not { } image || Camera.Main is not { } camera) return;
        var units = 2 * camera.Size / camera.Pixels.Y;
        image.Place.LocalPosition = new(Vector2.Clamp(drag * units, new(-BoardSpace.Cell / 2), new(BoardSpace.Cell / 2)), 0);
    }

    void LeanBack()
    {
        if (_imageTransform is { } image && image.Place.LocalPosition != Vector3.Zero) image.Move(Vector3.Zero, LeanBackDuration);
    }
}
