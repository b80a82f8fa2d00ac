namespace Ostra.Debugging;

/// <summary>A sample draw, for developers who open the result screen directly. It costs nothing and gives nothing.</summary>
static class GachaPreview
{
    public static async Task<IReadOnlyList<GachaResultItemDto>> DrawAsync()
    {
        var gacha = CommonConstants.GetInt("tutorial_chara_gacha_id");
        if (GachaAPI.GetDetailsOfGacha(gacha) is not [var detail, ..]) return [];
        var result = await GachaAPI.PlayGachaAsync(gacha, detail.GachaDetailId, 0, nameof(GachaType.Normal), 0);
        return result.Items;
    }
}
