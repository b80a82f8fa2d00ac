/*
 * Answers lookups in the extra outfit master data and combines it with the player's records to
 * find the outfit that is worn. Lookups by id go through two indexes over the same master list,
 * one keyed by outfit and one by courier. The list is read from the data container on each call,
 * and GetAnotherCostumeEntities turns a missing list into an empty one.
 */
namespace Ostra;

/// <summary>Extra outfits: other clothes for a courier, which are bought or won separately.</summary>
public static class AnotherCostumeMasterAPI
{
    static readonly MasterIndex<AnotherCostumeEntity, int> Costumes = new(row => row.AnotherCostumeUniqId),
        CostumesByCharacter = new(row => row.CharacterUniqId);

    static List<AnotherCostumeEntity>? Rows => DataContainers.Instance.Outgame.AnotherCostumeList;

    public static IReadOnlyList<AnotherCostumeEntity> GetAnotherCostumeEntities() => Rows.OrEmpty();
    public static AnotherCostumeEntity? GetAnotherCostumeEntity(int costumeUniqId) => Costumes.Find(Rows, costumeUniqId);
    public static AnotherCostumeEntity? GetAnotherCostumeEntity(int characterUniqId, int skinId) =>
        GetAnotherCostumeEntitiesOfCharacter(characterUniqId).FirstOrDefault(row => row.AnotherCostumeSkinId == skinId);
    public static IReadOnlyList<AnotherCostumeEntity> GetAnotherCostumeEntitiesOfCharacter(int characterUniqId) =>
        CostumesByCharacter.All(Rows, characterUniqId);
    public static IEnumerable<AnotherCostumeEntity> GetAvailableAnotherCostumeEntities() =>
        GetAnotherCostumeEntities().Where(row => row.IsOpen());

    /// <summary>Returns the extra outfit that the courier wears, if it is available now.</summary>
    public static AnotherCostumeEntity? GetEquippedAnotherCostume(int characterUniqId)
    {
        var owned = Player.PlayerAnotherCostumeList;
        // Both conditions must hold: a worn outfit that is not open gives null, although the
        // player's record stays marked as equipped.
        return GetAnotherCostumeEntitiesOfCharacter(characterUniqId)
            .FirstOrDefault(row => IsWorn(row.AnotherCostumeUniqId) && row.IsOpen());

        bool IsWorn(int costumeUniqId) => owned.Exists(costume => costume.IsEquip && costume.AnotherCostumeUniqId == costumeUniqId);
    }
}
