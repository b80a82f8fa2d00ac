namespace Ostra.InGame.View;

/// <summary>A button that tells a long press from a tap. Of several that are held, only the last one counts.</summary>
public sealed class LongClickButton : CommonButton
{
    static readonly OneShotTimer Timer = new();

    float _pressTimeThreshold = .5f;
    readonly Subject<Unit> _onLongClick = new(), _onPointerUp = new();
    bool _isPressed, _longClickFired;

    public Observable<Unit> OnLongClick => _onLongClick;
    /// <summary>Emits when a press ends that wasn't a long one.</summary>
    public Observable<Unit> OnPointerUp => _onPointerUp;

    protected override void OnCreate() => _button.Pressed.Subscribe(OnPress).AddTo(this);

    void OnPress(bool isDown)
    {
        _isPressed = isDown;
        if (!isDown)
        {
            if (!_longClickFired) _onPointerUp.OnNext(Unit.Default);
            return;
        }
        _longClickFired = false;
        Timer.Start(_pressTimeThreshold, () =>
        {
            if (!_isPressed || !this.IsAlive()) return;
            _longClickFired = true;
            _button.SuppressClick();
            _onLongClick.OnNext(Unit.Default);
        });
    }
}
