using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Looks for gifts to everybody that this player hasn't had.</summary>
public sealed record LoadCompensationsAction;
public sealed record MarkCompensationsReceivedAction(IReadOnlyList<OapRewardDto> Compensations);

/// <summary>The same for gifts to this player alone.</summary>
/// <param name="Account">As the backend has just told it.</param>
public sealed record LoadPersonalCompensationsAction(UserInformationModel Account) : IAsyncAction;

/// <summary>Tells the backend that the player has them.</summary>
public sealed record ReceivePersonalCompensationsAction(IReadOnlyList<OapRewardDto> Compensations) : IAsyncAction;
