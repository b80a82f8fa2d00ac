namespace Ostra.Stores;

partial class GachaTopStore
{
    public Signal<(IReadOnlyList<CharacterSummaryDto> Pickups, IReadOnlyList<GachaRateRowDto> Rates,
        IReadOnlyList<GachaRateRowDto> FixRates)> RatesRequested
    { get; } = new();
    public Signal<IReadOnlyList<GachaHistoryDto>> HistoryRequested { get; } = new();
    public Signal<IReadOnlyList<ShopAppealModel>> AppealPacksChanged { get; } = new();
    public Signal<ShopAppealModel> AppealPackRequested { get; } = new();

    /// <summary>The packs that go with gachas of the list.</summary>
    public IReadOnlyList<(int GachaId, ShopAppealEntity Appeal)> AppealPairs { get; private set; } = [];

    void OnShowRates(ShowGachaRatesAction action)
    {
        if (_gacha is not { } gacha) return;
        var (rates, fixRates) = RatesOf(gacha);
        RatesRequested.Publish((GachaSummaries.Pickups(gacha), rates, fixRates));
    }

    static (IReadOnlyList<GachaRateRowDto> Rates, IReadOnlyList<GachaRateRowDto> FixRates) RatesOf(GachaBaseEntity gacha)
    {
        var id = gacha.GachaId;
        var type = TypeOf(gacha);
        switch (type)
        {
            case GachaType.Normal or GachaType.TicketOnly or GachaType.LimitedOnly or GachaType.TicketOnlyVisible:
                return (GachaAPI.GetNormalRates(id), FixRates(gacha, type, 0, CanSelectStampCharacter(gacha).CanSelect));
            case GachaType.StepUp:
                var step = GachaStepupAPI.GetOrNew(id).GachaStepupCount;
                var stamped = GachaAPI.GetStepupDetailsOfGacha(id).FindAll(detail => detail.GachaStampId > 0);
                var last = stamped.Find(detail => detail.GachaStepupCount == stamped.Count);
                var isNearEnd = last is not null && step >= last.GachaStepupCount - (IsUnlimited(last) ? 1 : 0);
                return (GachaAPI.GetStepupNormalRates(id, step), FixRates(gacha, type, step, isNearEnd && CanSelectStampCharacter(gacha).CanSelect));
            default:
                return ([], []);
        }
    }

    /// <summary>The rates of guaranteed draws, beginning with the courier that the player has chosen.</summary>
    static IReadOnlyList<GachaRateRowDto> FixRates(GachaBaseEntity gacha, GachaType type, int step, bool withChoice)
    {
        var fix = GachaAPI.GetFixRates(gacha.GachaId, type, step);
        return withChoice ? [.. GachaAPI.GetSelectFixRates(gacha.GachaId, type, step), .. fix] : fix;
    }

    // Packs

    static ShopAppealModelFactory Appeals => new(ShopStore.Instance.GetPriceLabel);

    void OnRefresh(RefreshGachaTopAction action)
    {
        AppealPairs = IsTutorialGachaStep() ? []
            : ShopAppealMasterAPI.GetSkinVoiceAppealsForGachas([.. GachaList.Select(gacha => gacha.GachaId)]);
        SelectGacha(_gacha);
        ShopAppealAPI.ClearEndedGachaTopAppeals();
        List<ShopAppealModel> waiting = [.. ShopAppealMasterAPI.GetGachaTopAppeals()
            .Select(appeal => Appeals.Create(appeal, mustBeKnown: true)).OfType<ShopAppealModel>()];
        if (waiting.Count > 0) AppealPacksChanged.Publish(waiting);
    }

    /// <summary>Shows a pack of the selected gacha. Packs that can still be bought come first, then those for a courier that the player owns.</summary>
    void OnShowAppealPack(ShowGachaAppealPackAction action)
    {
        var packs = AppealPairs.Where(pair => pair.GachaId == _gacha?.GachaId)
            .Select(pair => Appeals.Create(pair.Appeal, mustBeKnown: false)).OfType<ShopAppealModel>();
        var first = packs.OrderBy(pack => pack.IsSoldOut).ThenByDescending(pack => pack.OwnsCharacter).FirstOrDefault();
        if (first is not null) AppealPackRequested.Publish(first);
    }
}
