using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Looks for what the player has bought in the web shop.</summary>
/// <param name="Account">As the backend has just told it.</param>
public sealed record LoadExternalPaymentRewardsAction(UserInformationModel Account) : IAsyncAction;

/// <summary>Tells the backend that the player has them.</summary>
public sealed record ReceiveExternalPaymentRewardsAction(IReadOnlyList<OapPurchaseDto> Rewards) : IAsyncAction;
