using System.Globalization;

namespace Ostra;

/// <summary>
/// Writes the events that would measure advertising campaigns to the log of <see cref="AnalyticsLog"/>, unless the player has opted out.
/// </summary>
public sealed class AttributionLog : IAttributionService
{
    const string IsOffKey = "is_attribution_off";

    public void Start(string appToken, bool isForChildren) => Write($"start {appToken}{(isForChildren ? " for children" : "")}");

    public void Track(AttributionEvent reached) =>
        Write(string.Create(CultureInfo.InvariantCulture, $"{reached.Token} {reached.TransactionId} {reached.Revenue} {reached.Currency}").TrimEnd());

    public Task<bool> IsEnabledAsync() => Task.FromResult(Settings.GetInt(IsOffKey) == 0);
    public void SetEnabled(bool enabled) => Settings.Set(IsOffKey, enabled ? 0 : 1);

    static void Write(string line)
    {
        if (Settings.GetInt(IsOffKey) == 0) AnalyticsLog.Write("attribution " + line);
    }
}
