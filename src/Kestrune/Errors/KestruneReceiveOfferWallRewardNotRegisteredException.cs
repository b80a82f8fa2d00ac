namespace Kestrune;

/// <summary>Offer wall rewards were claimed that the backend does not know.</summary>
public sealed class KestruneReceiveOfferWallRewardNotRegisteredException(long errorCode, string message, IReadOnlyList<string> details)
    : KestruneException(errorCode, message)
{
    public IReadOnlyList<string> NotRegisteredAchievedIds { get; } = details;
}
