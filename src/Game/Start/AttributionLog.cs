using System.Globalization;

namespace Ostra;

/// <summary>Writes the events that would measure advertising campaigns to the log of <see cref="AnalyticsLog"/>.</summary>
public sealed class AttributionLog : IAttributionService
{
    public void Start(string appToken, bool isForChildren) => Write($"start {appToken}{(isForChildren ? " for children" : "")}");

    public void Track(AttributionEvent reached) =>
        Write(string.Create(CultureInfo.InvariantCulture, $"{reached.Token} {reached.TransactionId} {reached.Revenue} {reached.Currency}").TrimEnd());

    public Task<bool> IsEnabledAsync() => Task.FromResult(AnalyticsLog.IsEnabled);
    public void SetEnabled(bool enabled) => AnalyticsLog.IsEnabled = enabled;

    static void Write(string line) => AnalyticsLog.Write("attribution " + line);
}
