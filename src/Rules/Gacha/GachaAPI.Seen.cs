namespace Ostra;

/// <summary>This part: at which gachas the player has looked.</summary>
public static partial class GachaAPI
{
    /// <summary>A gacha counts as new until its page was seen.</summary>
    public static bool HasNewGacha()
    {
        var ids = BadgeGachaIds();
        GachaBaseAPI.AddNewGachas(ids);
        return GachaBaseAPI.HasNew(ids);
    }

    public static void MarkOpenGachasSeen()
    {
        // Also those that nobody has asked about yet.
        var ids = BadgeGachaIds();
        GachaBaseAPI.AddNewGachas(ids);
        GachaBaseAPI.ClearNew(ids);
    }

    /// <summary>What comes back keeps its number, and is new each time.</summary>
    public static void ForgetReturned(DateTime lastVisit) => GachaBaseAPI.SetNew(
        [.. GetOpenGachas().Where(gacha => gacha.HasBegunSince(lastVisit)).Select(gacha => gacha.GachaId)]);

    static int[] BadgeGachaIds() =>
        [.. GetOpenGachas().Where(gacha => gacha.GachaType != nameof(GachaType.Fes)).Select(gacha => gacha.GachaId)];
}
