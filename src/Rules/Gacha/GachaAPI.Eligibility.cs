namespace Ostra;

/// <summary>The kind of a draw: by the number of items that it gives, or by its limit.</summary>
public enum GachaPlayKind { Single = 0, TenTimes = 1, DailyCount = 2, TotalCount = 3 }

/// <summary>This part checks whether the player can pay for a draw, and what kind of draw it is.</summary>
public static partial class GachaAPI
{
    /// <summary>Checks only whether the player can pay. The caller must check dates and limits.</summary>
    public static GachaPlayState GetPlayableState(IGachaBaseEntity? gacha, IGachaDetailEntity? detail)
    {
        if (gacha is null || detail is null) return GachaPlayState.OverTerm;
        var wallet = GameApi.Instance;
        var paid = wallet.PaidCoin.CurrentValue;
        var free = wallet.FreeCoin.CurrentValue;
        return ToItemType(detail.CostItemType) switch
        {
            ItemType.Coin => Check(paid, GachaPlayState.LackCoin),
            ItemType.FreeCoin => Check(free, GachaPlayState.LackCoin),
            ItemType.AllCoin => Check(paid + free, GachaPlayState.LackAllCoin),
            ItemType.GachaTicket => Check(wallet.TicketCounts.GetValueOrDefault(GetTicketId(gacha.GachaId)), GachaPlayState.LackGachaTicket),
            _ => GachaPlayState.None,
        };

        GachaPlayState Check(int owned, GachaPlayState lack) => owned < detail.CostItemVal ? lack : GachaPlayState.CanPlay;
    }

    /// <summary>Whether the player has made all draws that the gacha allows. Only limited and step-up gachas can be used up.</summary>
    public static bool IsUsedUp(GachaBaseEntity gacha)
    {
        var details = GetDetailEntriesOfGacha(gacha.GachaId, gacha.GachaType);
        return EnumConvert.To<GachaType>(gacha.GachaType) switch
        {
            GachaType.LimitedOnly => !HasPlaysLeft(details),
            GachaType.StepUp => details.Any(detail => detail.LimitPlayType == nameof(GachaLimitPlayType.TotalCount)) && !HasPlaysLeft(details),
            _ => false,
        };
    }

    static bool HasPlaysLeft(IEnumerable<IGachaDetailEntity> details) =>
        details.Any(detail => GachaHistoryAPI.CountDraws(detail.GachaId, detail.GachaDetailId, isDailyCount: false) < detail.LimitPlayCount);

    public static GachaPlayKind GetPlayKind(IGachaDetailEntity detail) => ParseLimitPlayType(detail.LimitPlayType) switch
    {
        GachaLimitPlayType.DailyCount => GachaPlayKind.DailyCount,
        GachaLimitPlayType.TotalCount => GachaPlayKind.TotalCount,
        _ => detail.NormalCnt + detail.FixCnt == 10 ? GachaPlayKind.TenTimes : GachaPlayKind.Single,
    };

    public static GachaLimitPlayType ParseLimitPlayType(string text) => EnumConvert.To<GachaLimitPlayType>(text);
    public static bool IsDailyFreeDetail(IGachaDetailEntity detail) =>
        detail.LimitPlayType == nameof(GachaLimitPlayType.DailyCount) && detail.CostItemVal == 0;
    public static ItemType ToItemType(int number) => Enum.IsDefined((ItemType)number) ? (ItemType)number : ItemType.None;
}
