using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Looks for what the player has earned on the offer wall.</summary>
/// <param name="Account">As the backend has just told it.</param>
public sealed record LoadOfferWallRewardsAction(UserInformationModel Account) : IAsyncAction;

/// <summary>Tells the backend that the player has them.</summary>
public sealed record ReceiveOfferWallRewardsAction(IReadOnlyList<OapAchievementDto> Rewards) : IAsyncAction;
