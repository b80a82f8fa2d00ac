namespace Ostra.OutGame.Title;

/// <summary>Emits the events of the opening animation. The sound of the logo can repeat, the others come once.</summary>
public sealed class TitleAnimationEventTrigger : Component
{
    readonly Subject<Unit> _pop = new(), _finished = new(), _se = new();
    bool popSent, finishSent;

    public Observable<Unit> OnPopTitleAnimation => _pop;
    public Observable<Unit> OnFinishedTitleAnimation => _finished;
    public Observable<Unit> OnPlayPopSe => _se;

    public void PlayPopSe() => _se.OnNext(Unit.Default);

    public void PopTitleAnimation()
    {
        if (popSent) return;
        popSent = true;
        _pop.OnNext(Unit.Default);
    }

    public void FinishTitleAnimation()
    {
        if (finishSent) return;
        finishSent = true;
        _finished.OnNext(Unit.Default);
    }
}
