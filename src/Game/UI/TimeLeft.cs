namespace Ostra.UI;

/// <summary>A page may stay open for hours: the time that something still has goes on there, too.</summary>
public static class TimeLeft
{
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(5);

    /// <param name="tell">Again and again, from now until the view is gone.</param>
    public static void RefreshRegularly(this Component view, Action tell) => Observable.Interval(Pause).Subscribe(_ => tell()).AddTo(view);
}
