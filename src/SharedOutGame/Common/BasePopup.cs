using Shared.Extension;
using Shared.UI;

namespace SharedOutGame.Common;

/// <summary>What the library's popups share: they swing in and out, and say when they have closed. Buttons are each popup's own business.</summary>
public abstract class BasePopup : Component, IPopupOperate
{
    protected const string ShowState = "Show", HideState = "Hide";

    [States(ShowState, HideState)]
    protected ClipPlayer _transition = null!;
    readonly Subject<Unit> _closed = new(), _showEnded = new();

    public virtual Observable<Unit> OnClose => _closed;
    public Observable<Unit> OnShowAnimeEnd => _showEnded;

    public virtual void PlayShowAnimation() => _transition.Play(ShowState, () => _showEnded.OnNext(Unit.Default));

    public virtual void Hide() => _transition.PlayAsObservable(HideState).Subscribe(_ => HideImmediately()).AddTo(this);

    public virtual void HideImmediately()
    {
        _closed.OnNext(Unit.Default);
        _closed.OnCompleted();
    }
}
