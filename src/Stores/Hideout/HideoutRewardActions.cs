using Shared.Utility;

namespace Ostra.Stores;

public sealed record DrawHideoutEmoteAction;
public sealed record MarkPackAppealedAction(int PackId);
public sealed record ReceiveHideoutRewardAction(GiftItemDto Reward);

/// <summary>The actions of the couriers' views in the hideout.</summary>
public static class HideoutRewardActions
{
    static EventBus Bus => EventBus.Instance;

    public static void DrawEmote() => Bus.Publish(new DrawHideoutEmoteAction());
    public static void MarkPackAppealed(int packId) => Bus.Publish(new MarkPackAppealedAction(packId));

    /// <summary>Puts the reward into the gift box.</summary>
    public static void ReceiveReward(GiftItemDto reward)
    {
        Bus.Publish(new ReceiveHideoutRewardAction(reward));
        RefreshBadge();
    }

    /// <summary>Starts updating the badge, without waiting for the result.</summary>
    internal static void RefreshBadge() => Bus.Publish(new RefreshBadgeAction(NotificationType.HasNewHideOutRewards));
}
