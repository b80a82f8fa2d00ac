namespace Ostra;

/// <param name="Token">Identifies the event to the service.</param>
/// <param name="TransactionId">The service counts events with the same id only once.</param>
public sealed record AttributionEvent(string Token, string? TransactionId = null, double? Revenue = null, string? Currency = null);

/// <summary>Relates what players reach and buy to the campaigns that brought them. Players can switch it off.</summary>
public interface IAttributionService
{
    void Start(string appToken, bool isForChildren);
    void Track(AttributionEvent reached);
    Task<bool> IsEnabledAsync();
    void SetEnabled(bool enabled);
}
