using Shared.Utility;

namespace Ostra.Stores;

public sealed record DrawHideoutEmoteAction;
public sealed record MarkPackAppealedAction(int PackId);
public sealed record ReceiveHideoutRewardAction(GiftItemDto Reward);

/// <summary>What the views of couriers in the hideout ask for.</summary>
public static class HideoutRewardActions
{
    static EventBus Bus => EventBus.Instance;

    public static void DrawEmote() => Bus.Publish(new DrawHideoutEmoteAction());
    public static void MarkPackAppealed(int packId) => Bus.Publish(new MarkPackAppealedAction(packId));

    /// <summary>It waits in the gift box when this returns.</summary>
    public static void ReceiveReward(GiftItemDto reward)
    {
        Bus.Publish(new ReceiveHideoutRewardAction(reward));
        RefreshBadge();
    }

    /// <summary>Nobody waits for it: a badge that isn't known now will be later.</summary>
    internal static void RefreshBadge() => Bus.Publish(new RefreshBadgeAction(NotificationType.HasNewHideOutRewards));
}
