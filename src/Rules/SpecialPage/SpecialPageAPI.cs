namespace Ostra;

/// <summary>Remembers which special pages the player has opened.</summary>
public static class SpecialPageAPI
{
    public static IReadOnlyList<PlayerSpecialPageRecord> GetAll() => Player.PlayerSpecialPageList;

    public static PlayerSpecialPageRecord GetOrCreate(int specialPageId) =>
        Find(specialPageId) ?? Store.Add(new PlayerSpecialPageRecord { SpecialPageId = specialPageId });
    public static void MarkFirstAccess(int specialPageId) => Store.Change(Find(specialPageId), row => row.IsFirstAccessSpecialPage = true);

    static PlayerSpecialPageRecord? Find(int specialPageId) => Player.PlayerSpecialPageList.Find(row => row.SpecialPageId == specialPageId);
}
