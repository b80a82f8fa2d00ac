/*
 * Joins the player's inventory and costume records with the master data to tell which costume a
 * courier wears and which rarity it has now.
 */
namespace Ostra;

/// <summary>A courier's look and rarity, depending on what the player owns and has chosen.</summary>
public static class CharacterLook
{
    const int AwakenedRarity = 4;

    public static PlayerCharacterInventoryRecord? Owned(int uniqId) =>
        Player.PlayerCharacterInventoryList.Find(row => row.UniqId == uniqId);

    public static AnotherCostumeEntity? Costume(int costumeUniqId) =>
        AnotherCostumeMasterAPI.GetAnotherCostumeEntity(costumeUniqId);

    public static AnotherCostumeEntity? Costume(int uniqId, int skinId) =>
        AnotherCostumeMasterAPI.GetAnotherCostumeEntity(uniqId, skinId);

    public static AnotherCostumeEntity? WornCostume(int uniqId)
    {
        foreach (var worn in Player.PlayerAnotherCostumeList)
            if (worn.IsEquip && Costume(worn.AnotherCostumeUniqId) is { } costume && costume.CharacterUniqId == uniqId) return costume;
        return null;
    }

    /// <summary>
    /// A status above 0 gives 4 without reading the master row. For an unowned courier the
    /// comparison with null is false, so the base rarity is returned.
    /// </summary>
    public static int CurrentRarity(int uniqId) =>
        Owned(uniqId)?.AwakeningStatus > 0 ? AwakenedRarity : CharacterMasterAPI.GetCharacterEntity(uniqId)?.Rarity ?? 0;
}
