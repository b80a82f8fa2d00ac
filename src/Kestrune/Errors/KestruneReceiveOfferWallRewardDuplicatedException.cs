namespace Kestrune;

/// <summary>Offer wall rewards were claimed a second time.</summary>
public sealed class KestruneReceiveOfferWallRewardDuplicatedException(long errorCode, string message,
    IReadOnlyList<(string Id, string SameId)> details)
    : KestruneException(errorCode, message)
{
    public IReadOnlyList<(string Id, string SameId)> DuplicateRewards { get; } = details;
}
