namespace Ostra.Debugging;

/// <summary>
/// A draw to look at, for whoever opens the screen with the results by itself. Nobody pays for it, and nobody gets anything.
/// </summary>
static class GachaRehearsal
{
    public static async Task<IReadOnlyList<GachaResultItemDto>> DrawAsync()
    {
        var gacha = CommonConstants.GetInt("tutorial_chara_gacha_id");
        return GachaAPI.GetDetailsOfGacha(gacha) is [var detail, ..]
            ? (await GachaAPI.PlayGachaAsync(gacha, detail.GachaDetailId, 0, nameof(GachaType.Normal), 0)).Items : [];
    }
}
