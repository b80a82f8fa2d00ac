using Shared.Extension;

namespace Shared.UI;

/// <summary>A popup that swings in and out, and reports when it has closed.</summary>
public abstract class SwingingPopup : Component, IPopupOperate
{
    protected const string ShowClip = "Show", HideClip = "Hide";

    [States(ShowClip, HideClip)]
    protected ClipPlayer _transition = null!;
    readonly Subject<Unit> _closed = new(), _showEnded = new();
    readonly double _openedAt = Time.RealNow;
    long _closingFrame;

    /// <summary>Whether the player has had enough time to see the popup.</summary>
    public bool HasBeenSeen => Time.RealNow - _openedAt > 1;

    public virtual Observable<Unit> OnClose => _closed;
    public Observable<Unit> OnShowAnimeEnd => _showEnded;

    /// <summary>
    /// Whether the popup is closing. It becomes true in the frame after the answer, so that all subscribers of a button still receive that tap.
    /// </summary>
    public bool IsClosing => _transition.Current == HideClip && Time.Frame > _closingFrame;

    public virtual void Hide()
    {
        if (!IsClosing) _closingFrame = Time.Frame;
        _transition.Play(HideClip, HideImmediately);
    }

    public virtual void HideImmediately()
    {
        _closed.OnNext(Unit.Default);
        _closed.OnCompleted();
    }

    protected void PlayShow() => _transition.Play(ShowClip, () => _showEnded.OnNext(Unit.Default));
}
