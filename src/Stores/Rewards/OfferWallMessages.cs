using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Loads what the player has earned on the offer wall.</summary>
/// <param name="Account">The account as the backend has just returned it.</param>
public sealed record LoadOfferWallRewardsAction(UserInformationModel Account) : IAsyncAction;

/// <summary>Tells the backend that the player has received these.</summary>
public sealed record ReceiveOfferWallRewardsAction(IReadOnlyList<OapAchievementDto> Rewards) : IAsyncAction;
