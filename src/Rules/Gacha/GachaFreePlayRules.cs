namespace Ostra;

/// <summary>Checks whether the player can make another draw that is limited in number.</summary>
public static class GachaFreePlayRules
{
    public static GachaPlayState GetFreePlayState(IGachaDetailEntity? detail, VipPassStatusDto? passes)
    {
        if (detail is null || passes is null) return GachaPlayState.None;
        if (GachaAPI.ParseLimitPlayType(detail.LimitPlayType) != GachaLimitPlayType.Vip) return GetCountedFreePlayState(detail);
        var granted = passes.Benefits.DailyFreePlayGachaCount;
        if (granted < 1) return GachaPlayState.NotHasFreeGachaVipPass;
        return GetUsedFreePlays(detail) < granted ? GachaPlayState.CanPlay : GachaPlayState.OverTotalPlayCountLimit;
    }

    /// <summary>Returns the state for limits that don't depend on a pass.</summary>
    public static GachaPlayState GetCountedFreePlayState(IGachaDetailEntity? detail)
    {
        if (detail is null) return GachaPlayState.OverTerm;
        var isUsedUp = GetUsedFreePlays(detail) >= detail.LimitPlayCount;
        return GachaAPI.ParseLimitPlayType(detail.LimitPlayType) switch
        {
            GachaLimitPlayType.DailyCount when isUsedUp => GachaPlayState.OverDailyPlayCountLimit,
            GachaLimitPlayType.TotalCount when isUsedUp => GachaPlayState.OverTotalPlayCountLimit,
            _ => GachaPlayState.CanPlay,
        };
    }

    public static int GetUsedFreePlays(IGachaDetailEntity? detail)
    {
        if (detail is null) return 0;
        return GachaAPI.ParseLimitPlayType(detail.LimitPlayType) switch
        {
            GachaLimitPlayType.DailyCount => GachaHistoryAPI.CountDraws(detail.GachaId, detail.GachaDetailId, isDailyCount: true),
            GachaLimitPlayType.TotalCount => GachaHistoryAPI.CountDraws(detail.GachaId, detail.GachaDetailId, isDailyCount: false),
            GachaLimitPlayType.Vip => CountVipFreePlaysToday(),
            _ => 0,
        };
    }

    /// <summary>
    /// Counts today's free draws that a pass has given, across all gachas. Repeated draws
    /// with the same detail row count once, because passes give only one draw a day.
    /// </summary>
    public static int CountVipFreePlaysToday() => GachaHistoryAPI.GetToday().Select(row => row.GachaDetailId).Distinct()
        .Count(id => GachaAPI.FindDetail(id)?.LimitPlayType == nameof(GachaLimitPlayType.Vip));
}
