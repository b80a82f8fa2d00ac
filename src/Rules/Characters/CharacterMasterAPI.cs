namespace Ostra;

/// <summary>Looks up couriers in the master data.</summary>
public static class CharacterMasterAPI
{
    static OutGameMasterContainer Rows => DataContainers.Instance.Outgame;

    public static CharacterEntity? GetCharacterEntity(int uniqId) => Rows.CharacterList?.Find(row => row.UniqId == uniqId);

    /// <summary>Name of the series that a costume belongs to.</summary>
    public static string GetSkinCategory(int skinId) => Rows.CharacterList?.Find(row => row.SkinId == skinId)?.SkinCategory ?? "";

    /// <summary>Name of a courier, whatever it wears.</summary>
    public static string GetCharacterCategory(int characterId) => Rows.CharacterList?.Find(row => row.CharacterId == characterId)?.CharacterCategory ?? "";
}
