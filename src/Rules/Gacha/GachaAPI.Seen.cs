namespace Ostra;

/// <summary>This part keeps track of the gachas that the player has seen.</summary>
public static partial class GachaAPI
{
    /// <summary>Whether a gacha, other than a festival, has opened since the player last visited the gacha screen.</summary>
    public static bool HasNewGacha()
    {
        var ids = BadgeGachaIds();
        GachaBaseAPI.AddNewGachas(ids);
        return GachaBaseAPI.HasNew(ids);
    }

    public static void MarkOpenGachasSeen()
    {
        // Include gachas that HasNewGacha hasn't registered yet.
        var ids = BadgeGachaIds();
        GachaBaseAPI.AddNewGachas(ids);
        GachaBaseAPI.ClearNew(ids);
    }

    /// <summary>Marks gachas as new if they have started again since the last visit. A gacha that recurs keeps its id.</summary>
    public static void MarkReturnedAsNew(DateTime lastVisit) => GachaBaseAPI.SetNew(
        [.. GetOpenGachas().Where(gacha => gacha.HasBegunSince(lastVisit)).Select(gacha => gacha.GachaId)]);

    static int[] BadgeGachaIds() =>
        [.. GetOpenGachas().Where(gacha => gacha.GachaType != nameof(GachaType.Fes)).Select(gacha => gacha.GachaId)];
}
