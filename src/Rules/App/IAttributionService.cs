namespace Ostra;

/// <param name="Token">Names the event for the service.</param>
/// <param name="TransactionId">The service counts it once.</param>
public sealed record AttributionEvent(string Token, string? TransactionId = null, double? Revenue = null, string? Currency = null);

/// <summary>Measures which campaign brought a player, by what that player reaches and buys. Players can switch it off.</summary>
public interface IAttributionService
{
    void Start(string appToken, bool isForChildren);
    void Track(AttributionEvent reached);
    Task<bool> IsEnabledAsync();
    void SetEnabled(bool enabled);
}
