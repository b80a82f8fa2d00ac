using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The gacha of a festival. Every draw moves a gauge forward, on which there are rewards.</summary>
public sealed partial class FesGachaStore : LazySingleton<FesGachaStore>, IStore
{
    GachaBaseEntity? _gacha;

    public Signal<FesGachaButtonStateDto> ButtonState { get; } = new();
    public Signal<bool> IsNewVisit { get; } = new();
    public Signal<FesGachaTopDto> TopInfo { get; } = new();
    public Signal<FesGachaRewardGaugeDto> RewardGauge { get; } = new();
    public Signal<IReadOnlyList<FesGachaPlayButtonDto>> PlayButtons { get; } = new();
    public Signal<(IReadOnlyList<CharacterSummaryDto> Pickups, IReadOnlyList<GachaRateRowDto> Rates,
        IReadOnlyList<GachaRateRowDto> FixRates)> RateDetail
    { get; } = new();
    public Signal<IReadOnlyList<GachaHistoryDto>> History { get; } = new();
    public Signal<FesGachaPlayConfirmDto> PlayConfirm { get; } = new();
    public Signal<Unit> OutOfTerm { get; } = new();
    public Signal<IReadOnlyList<ShopAppealModel>> AppealPacks { get; } = new();

    public void RegisterActions(EventBus bus)
    {
        bus.Register<FesGachaButtonStateAction>(OnButtonState);
        bus.Register<FesGachaRateAction>(OnRate);
        bus.Register<FesGachaHistoryAction>(_ => History.Publish(GachaSummaries.History()));
        bus.Register<FesGachaPlayConfirmAction>(OnPlayConfirm);
        bus.RegisterAsync<FesGachaPlayAction>(OnPlayAsync);
    }

    public void Initialize()
    {
        _gacha = FesGachaMasterAPI.GetOpenFesGachaEntity();
        if (_gacha is not { } gacha || FesGachaMasterAPI.GetFesGachaEntity(gacha.GachaId) is not { } fes)
        {
            OutOfTerm.Publish();
            return;
        }
        var isNew = GachaBaseAPI.Find(gacha.GachaId) is not { IsNew: false };
        GachaBaseAPI.AddGacha(gacha.GachaId);
        GachaBaseAPI.ClearNew([gacha.GachaId]);
        FesGachaAPI.AddFesGacha(fes.FesGachaId);
        IsNewVisit.Publish(isNew);
        TopInfo.Publish(new(fes.FesGachaId, gacha.StartDate, gacha.EndDate, InventoryStore.GetCount(ItemType.FesGachaCoin),
            GachaTopStore.GetOwnedTicketCount(gacha.GachaId),
            GachaAPI.FindTicketByGacha(gacha.GachaId)?.TicketName ?? "", fes.VoiceName, isNew));
        RewardGauge.Publish(new(Rewards(fes.FesGachaId), FesGachaAPI.GetDrawCount(fes.FesGachaId), fes.AppealRewardText));
        PlayButtons.Publish(BuildPlayButtons(gacha.GachaId));
        if (isNew) return;
        ShopAppealAPI.ClearEndedGachaTopAppeals();
        var factory = new ShopAppealModelFactory(ShopStore.Instance.GetPriceLabel);
        List<ShopAppealModel> packs = [.. ShopAppealMasterAPI.GetGachaTopAppeals()
            .Select(appeal => factory.Create(appeal, mustBeKnown: true)).OfType<ShopAppealModel>()];
        if (packs.Count > 0) AppealPacks.Publish(packs);
    }

    static List<FesGachaRewardDto> Rewards(int fesGachaId)
    {
        var rows = FesGachaMasterAPI.GetFesRewardEntitiesOf(fesGachaId);
        var count = FesGachaAPI.GetDrawCount(fesGachaId);
        var next = rows.Find(row => row.DrawCount > count)?.FesRewardId;
        return rows.ConvertAll(row => new FesGachaRewardDto(row.FesRewardId, row.DrawCount, (ItemType)row.ItemType, row.ItemId, row.Amount,
            RewardLookup.BuildDisplayRecord((ItemType)row.ItemType, row.ItemId), count >= row.DrawCount, row.FesRewardId == next));
    }

    // Ways to draw

    static GachaLimitPlayType LimitOf(FesGachaDetailEntity detail) => GachaAPI.ParseLimitPlayType(detail.LimitPlayType);
    static int Played(FesGachaDetailEntity detail) =>
        GachaHistoryAPI.CountDraws(detail.GachaId, detail.GachaDetailId, LimitOf(detail) == GachaLimitPlayType.DailyCount);
    static bool IsFreeToday(FesGachaDetailEntity detail) =>
        LimitOf(detail) == GachaLimitPlayType.DailyCount && detail.CostItemVal == 0 && Played(detail) < detail.LimitPlayCount;

    static List<FesGachaPlayButtonDto> BuildPlayButtons(int gachaId)
    {
        var details = FesGachaMasterAPI.GetGachaDetailEntitiesOf(gachaId, includeImmediateTickets: false);
        if (details.Find(IsFreeToday) is { } free) return [Button(free, "")];
        var ticket = GachaAPI.FindTicketByGacha(gachaId)?.TicketName ?? "";
        return [.. SelectPlayable(details.FindAll(detail => detail.CostItemVal != 0), GachaTopStore.GetOwnedTicketCount(gachaId))
            .OrderBy(Place).Select(detail => Button(detail, ticket))];
    }

    static int Place(FesGachaDetailEntity detail) =>
        (ItemType)detail.CostItemType switch { ItemType.Coin => 0, ItemType.GachaTicket => 1, ItemType.AllCoin => 2, _ => 3 };

    /// <summary>
    /// Chooses one draw option for each number of draws: for tickets if the player has
    /// enough, otherwise for another currency. Limited options that are left are added.
    /// </summary>
    static IEnumerable<FesGachaDetailEntity> SelectPlayable(List<FesGachaDetailEntity> details, int tickets)
    {
        var limited = details.Where(detail => LimitOf(detail) != GachaLimitPlayType.None && Played(detail) < detail.LimitPlayCount);
        var unlimited = details.Where(detail => LimitOf(detail) == GachaLimitPlayType.None);
        var chosen = unlimited.GroupBy(detail => detail.GachaCnt).Select(options => ChooseCurrency(options, tickets));
        return limited.Concat(chosen.OfType<FesGachaDetailEntity>());
    }

    static FesGachaDetailEntity? ChooseCurrency(IEnumerable<FesGachaDetailEntity> options, int tickets) =>
        options.FirstOrDefault(option => IsForTickets(option) && option.CostItemVal <= tickets)
        ?? options.FirstOrDefault(option => !IsForTickets(option));

    static bool IsForTickets(FesGachaDetailEntity detail) => (ItemType)detail.CostItemType == ItemType.GachaTicket;

    static FesGachaPlayButtonDto Button(FesGachaDetailEntity detail, string ticketName) => new(detail.GachaId, detail.GachaDetailId,
        detail.Title, detail.Desc, detail.GachaCnt, (ItemType)detail.CostItemType, detail.CostItemVal, detail.BeforeDiscountItemVal,
        LimitOf(detail), detail.LimitPlayCount, ticketName);

    void OnButtonState(FesGachaButtonStateAction action)
    {
        if (FesGachaMasterAPI.GetOpenFesGachaEntity() is not { } gacha)
        {
            ButtonState.Publish(new(HasFesGacha: false, CanPlayFree: false, FesGachaId: 0));
            return;
        }
        var details = FesGachaMasterAPI.GetGachaDetailEntitiesOf(gacha.GachaId, includeImmediateTickets: false);
        ButtonState.Publish(new(HasFesGacha: true, CanPlayFree: details.Exists(IsFreeToday),
            FesGachaMasterAPI.GetFesGachaEntity(gacha.GachaId)?.FesGachaId ?? 0));
    }

    void OnPlayConfirm(FesGachaPlayConfirmAction action)
    {
        if (FesGachaMasterAPI.GetGachaDetailEntity(action.GachaDetailId) is not { } detail) return;
        if (GachaAPI.FindGacha(action.GachaId, onlyOpen: true) is null)
        {
            OutOfTerm.Publish();
            return;
        }
        var wallet = CurrencyWalletStore.Instance;
        var ticket = GachaAPI.FindTicketByGacha(action.GachaId);
        PlayConfirm.Publish(new(GachaId: action.GachaId, GachaDetailId: action.GachaDetailId, PaidCoins: wallet.Coin.CurrentValue,
            FreeCoins: wallet.FreeCoin.CurrentValue, TicketCount: GachaTopStore.GetOwnedTicketCount(action.GachaId),
            CostType: (ItemType)detail.CostItemType, CostAmount: detail.CostItemVal, CostBeforeDiscount: detail.BeforeDiscountItemVal,
            TicketName: ticket?.TicketName ?? "", TicketIconName: ticket?.ResourceName ?? "",
            TicketUnitName: LocalizedText.Get("gacha-play-confirm-popup-ticket-default-unit-name"), DrawCount: detail.GachaCnt,
            LimitType: LimitOf(detail), LimitCount: detail.LimitPlayCount, PlayedCount: Played(detail)));
    }

    // Lists

    void OnRate(FesGachaRateAction action)
    {
        if (_gacha is { } gacha)
            RateDetail.Publish((GachaSummaries.Pickups(gacha), FesGachaMasterAPI.GetNormalRates(gacha.GachaId), FixRates(gacha.GachaId)));
    }

    /// <summary>The rates of the next guaranteed draw, as each has its own; empty if there are no more.</summary>
    static List<GachaRateRowDto> FixRates(int gachaId)
    {
        var fes = FesGachaMasterAPI.GetFesGachaEntity(gachaId)?.FesGachaId ?? 0;
        var drawn = FesGachaAPI.GetDrawCount(fes);
        var next = FesGachaMasterAPI.GetFesRewardEntitiesOf(fes)
            .Find(reward => reward.DrawCount > drawn && FesGachaMasterAPI.IsImmediateTicketCost(reward.ItemType));
        return next is null ? [] : FesGachaMasterAPI.GetFixRates(gachaId, (ItemType)next.ItemType);
    }
}
