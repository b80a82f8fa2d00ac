using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Loads the compensations for all players that this one hasn't received yet.</summary>
public sealed record LoadCompensationsAction;
public sealed record MarkCompensationsReceivedAction(IReadOnlyList<OapRewardDto> Compensations);

/// <summary>Loads the compensations that are only for this player.</summary>
/// <param name="Account">The account as the backend has just returned it.</param>
public sealed record LoadPersonalCompensationsAction(UserInformationModel Account) : IAsyncAction;

/// <summary>Tells the backend that the player has received these.</summary>
public sealed record ReceivePersonalCompensationsAction(IReadOnlyList<OapRewardDto> Compensations) : IAsyncAction;
