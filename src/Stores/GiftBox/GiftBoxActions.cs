using Shared.Utility;

namespace Ostra.Stores;

public enum GiftBoxTab { None = 0, Unreceived = 1, Received = 2 }

public sealed record GiftBoxSendRewardsAction(IReadOnlyList<GiftItemDto> Rewards) : IAsyncAction;
public sealed record GiftBoxReceiveAction(int PlayerGiftBoxId) : IAsyncAction;
public sealed record GiftBoxReceiveAllAction(bool IsReceiveStamina) : IAsyncAction;
public sealed record GiftBoxTabAction(GiftBoxTab Tab);

/// <summary>The home map answers by opening the gift box.</summary>
public sealed record GiftBoxRefreshAction;
public sealed record GiftBoxShowReceivedAction;

/// <summary>A film was watched for a gift.</summary>
public sealed record GiftBoxAdRewardAction;
