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

    static int[] BadgeGachaIds() =>
        [.. GetOpenGachas().Where(gacha => gacha.GachaType != nameof(GachaType.Fes)).Select(gacha => gacha.GachaId)];
}
