using Ostra.Data;

namespace Ostra.Stores;

/// <summary>When the couriers in the hideout have a present for the player, and which.</summary>
public static class CharacterPresentRules
{
    /// <summary>It is time for one, and somebody is there to give it.</summary>
    public static bool CanPublish() => IsDue(HideoutPresentAPI.GetNextPublishTime().NextPublishAt)
        && DataContainers.Instance.PlayerData.GetPlayerHideoutLayoutedCharacterInLocationList(HideoutLocateApi.GetCurrentLocateId()) is { Count: > 0 };

    /// <summary>A time that is further away than any that is drawn was noted while the clock was wrong.</summary>
    static bool IsDue(DateTime next) => next <= TimeUtility.Now
        || HideoutPresentAPI.GetPublishIntervals() is { Count: > 0 } intervals && next > TimeUtility.Now + intervals.Max(interval => interval.Interval);

    public static ValidatedWeightedItemEntry? DrawPresentReward(CharacterPresentPublishEntity publish) =>
        WeightedPick.PickOne(HideoutPresentAPI.GetItemPool(publish.ItemPoolSetId), entry => entry.Weight);
}
