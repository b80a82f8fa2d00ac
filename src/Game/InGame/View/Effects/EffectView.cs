namespace Ostra.InGame.View;

/// <summary>An effect that plays its clip once and then destroys itself.</summary>
public class EffectView : Component
{
    readonly Subject<Unit> _onEndAnimation = new();
    protected ClipPlayer _anim = null!;
    /// <summary>Set when the effect is played. Kept when the clip has ended, so that it can't be played again.</summary>
    protected IDisposable? _playSubscription;

    /// <summary>Emits right before the effect is destroyed.</summary>
    public Observable<Unit> OnEndAnimation => _onEndAnimation;
    protected virtual string ClipName => "Show";

    public virtual void Play()
    {
        if (_playSubscription is null) PlayToTheEnd(ClipName);
    }

    protected void PlayToTheEnd(string clip) => _playSubscription = _anim.PlayAsObservable(clip).Subscribe(_ =>
    {
        _onEndAnimation.OnNext(Unit.Default);
        Node.Destroy();
    }).AddTo(this);

    public void SetLayer(int layer) => Node.SetLayer(layer);
}
