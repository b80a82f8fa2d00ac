using Shared.Extension;

namespace Shared.UI;

/// <summary>Swings in and out, and says when it has done so.</summary>
public abstract class SwingingPopup : Component, IPopupOperate
{
    protected const string ShowClip = "Show", HideClip = "Hide";

    [States(ShowClip, HideClip)]
    protected ClipPlayer _transition = null!;
    readonly Subject<Unit> _closed = new(), _showEnded = new();

    public virtual Observable<Unit> OnClose => _closed;
    public Observable<Unit> OnShowAnimeEnd => _showEnded;

    public virtual void Hide() => _transition.Play(HideClip, HideImmediately);

    public virtual void HideImmediately()
    {
        _closed.OnNext(Unit.Default);
        _closed.OnCompleted();
    }

    protected void PlayShow() => _transition.Play(ShowClip, () => _showEnded.OnNext(Unit.Default));
}
