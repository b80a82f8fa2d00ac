using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Loads what the player has bought in the web shop.</summary>
/// <param name="Account">The account as the backend has just returned it.</param>
public sealed record LoadExternalPaymentRewardsAction(UserInformationModel Account) : IAsyncAction;

/// <summary>Tells the backend that the player has received these.</summary>
public sealed record ReceiveExternalPaymentRewardsAction(IReadOnlyList<OapPurchaseDto> Rewards) : IAsyncAction;
