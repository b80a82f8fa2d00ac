namespace Ostra.UI;

/// <summary>Keeps remaining times up to date on pages that may stay open for hours.</summary>
public static class TimeLeft
{
    static readonly TimeSpan RefreshInterval = TimeSpan.FromSeconds(5);

    /// <param name="tell">Runs every few seconds until the view is gone.</param>
    public static void RefreshRegularly(this Component view, Action tell) => Observable.Interval(RefreshInterval).Subscribe(_ => tell()).AddTo(view);
}
