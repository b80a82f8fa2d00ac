using Shared.Utility;

namespace Ostra.Stores;

public enum GiftBoxTab { None = 0, Unreceived = 1, Received = 2 }

public sealed record GiftBoxSendRewardsAction(IReadOnlyList<GiftItemDto> Rewards) : IAsyncAction;
public sealed record GiftBoxReceiveAction(int PlayerGiftBoxId) : IAsyncAction;
public sealed record GiftBoxReceiveAllAction(bool IsReceiveStamina) : IAsyncAction;
public sealed record GiftBoxTabAction(GiftBoxTab Tab);

/// <summary>Reloads the gifts, upon which the home map opens the gift box.</summary>
public sealed record GiftBoxRefreshAction;
public sealed record GiftBoxShowReceivedAction;

/// <summary>Gives the player the reward for watching an ad.</summary>
public sealed record GiftBoxAdRewardAction;
