/*
 * Keeps one row per emblem: Add does nothing for an emblem the player already has, and Initialize
 * gives the first emblem only while the list is empty, so both can be called repeatedly.
 */
namespace Ostra;

/// <summary>The emblems that the player has earned.</summary>
public static class EmblemAPI
{
    const int FirstEmblem = 1;

    public static IReadOnlyList<PlayerEmblemRecord> GetAll() => Player.PlayerEmblemList;
    public static int Count() => Player.PlayerEmblemList.Count;
    public static PlayerEmblemRecord? Find(int emblemId) => Player.PlayerEmblemList.Find(row => row.EmblemId == emblemId);

    public static void Initialize()
    {
        if (Count() == 0) Add(FirstEmblem);
    }

    public static void Add(int emblemId)
    {
        if (Find(emblemId) is null) Store.Add(new PlayerEmblemRecord { EmblemId = emblemId });
    }
}
