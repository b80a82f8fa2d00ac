using Ostra.Data;

namespace Ostra.Stores;

/// <summary>When the couriers in the hideout have a present for the player, and which.</summary>
public static class CharacterPresentRules
{
    /// <summary>It is time for one, and somebody is there to give it.</summary>
    public static bool CanPublish() => HideoutPresentAPI.GetNextPublishTime().NextPublishAt <= TimeUtility.Now
        && DataContainers.Instance.PlayerData.GetPlayerHideoutLayoutedCharacterInLocationList(HideoutLocateApi.GetCurrentLocateId()) is { Count: > 0 };

    public static ValidatedWeightedItemEntry? DrawPresentReward(CharacterPresentPublishEntity publish) =>
        WeightedPick.PickOne(HideoutPresentAPI.GetItemPool(publish.ItemPoolSetId), entry => entry.Weight);
}
