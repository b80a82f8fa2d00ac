using Shared.Extension;

namespace Shared.UI;

/// <summary>Swings in and out, and says when it has done so.</summary>
public abstract class SwingingPopup : Component, IPopupOperate
{
    protected const string ShowClip = "Show", HideClip = "Hide";

    [States(ShowClip, HideClip)]
    protected ClipPlayer _transition = null!;
    readonly Subject<Unit> _closed = new(), _showEnded = new();
    readonly double _cameAt = Time.RealNow;
    long _leftAt;

    /// <summary>The player has had the time to see what it is.</summary>
    public bool IsKnown => Time.RealNow - _cameAt > 1;

    public virtual Observable<Unit> OnClose => _closed;
    public Observable<Unit> OnShowAnimeEnd => _showEnded;

    /// <summary>From the frame after the answer, so that everybody who listens to a button hears the tap that was the answer.</summary>
    public bool IsLeaving => _transition.Current == HideClip && Time.Frame > _leftAt;

    public virtual void Hide()
    {
        if (!IsLeaving) _leftAt = Time.Frame;
        _transition.Play(HideClip, HideImmediately);
    }

    public virtual void HideImmediately()
    {
        _closed.OnNext(Unit.Default);
        _closed.OnCompleted();
    }

    protected void PlayShow() => _transition.Play(ShowClip, () => _showEnded.OnNext(Unit.Default));
}
