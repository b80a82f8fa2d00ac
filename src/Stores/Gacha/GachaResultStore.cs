using Shared.Utility;

namespace Ostra.Stores;

/// <summary>What a draw has brought, and whether the same can be drawn again.</summary>
public sealed class GachaResultStore : Singleton<GachaResultStore>, IStore
{
    IReadOnlyList<GachaResultItemDto> _results = [];
    bool _isSkipped;
    VipPassStatusDto? _passes;

    public Signal<bool> SkipFlagShown { get; } = new();
    public Signal<IReadOnlyList<GachaResultItemDto>> ResultsShown { get; } = new();
    public Signal<Unit> Launched { get; } = new();
    public Signal<(int GachaId, int GachaDetailId, bool CanPlayAgain)> PlayAgainState { get; } = new();
    public bool IsFesGacha { get; private set; }

    /// <param name="results">At least one.</param>
    public void Initialize(IReadOnlyList<GachaResultItemDto> results, bool isSkipped)
    {
        _results = results;
        _isSkipped = isSkipped;
        IsFesGacha = results[0].GachaType == GachaType.Fes;
        foreach (var result in results)
            if ((ItemType)result.ItemType == ItemType.Character)
                result.ViewSetting = ResourceLoader.LoadViewSetting<GachaResultViewSetting>(ResourceLoader.GetCharacterKey(result.ItemId));
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<SetGachaResultPassStateAction>(action => _passes = action.State);
        bus.Register<RequestPlayAgainStateAction>(OnRequestPlayAgain);
    }

    public void Launch()
    {
        SkipFlagShown.Publish(_isSkipped);
        ResultsShown.Publish(_results);
        Launched.Publish();
    }

    void OnRequestPlayAgain(RequestPlayAgainStateAction action)
    {
        if (_results.Count == 0) return;
        var gachaId = _results[0].GachaId;
        var detailId = _results[0].GachaDetailId;
        var type = _results[0].GachaType;
        var gacha = GachaAPI.FindGacha(gachaId, onlyOpen: true);
        // The draw has already moved the player on to the next step.
        if (type == GachaType.StepUp) detailId = GachaAPI.GetStepupDetailId(gachaId, GachaStepupAPI.GetOrNew(gachaId).GachaStepupCount);
        PlayAgainState.Publish((gachaId, detailId,
            IsFesGacha ? CanPlayFes(gacha, detailId) : CanPlay(gacha, GachaAPI.FindDetailEntry(detailId, $"{type}"))));
    }

    bool CanPlay(GachaBaseEntity? gacha, IGachaDetailEntity? detail)
    {
        if (GachaAPI.GetPlayableState(gacha, detail) != GachaPlayState.CanPlay) return false;
        if (gacha!.GachaId == CommonConstants.GetInt("tutorial_card_gacha_id")) return false;
        return GachaAPI.ParseLimitPlayType(detail!.LimitPlayType) == GachaLimitPlayType.None
            || GachaFreePlayRules.GetFreePlayState(detail, _passes) == GachaPlayState.CanPlay;
    }

    static bool CanPlayFes(GachaBaseEntity? gacha, int detailId)
    {
        if (gacha is null || FesGachaMasterAPI.GetGachaDetailEntity(detailId) is not { } detail) return false;
        var limit = GachaAPI.ParseLimitPlayType(detail.LimitPlayType);
        if (limit != GachaLimitPlayType.None
            && GachaHistoryAPI.CountDraws(gacha.GachaId, detailId, limit == GachaLimitPlayType.DailyCount) >= detail.LimitPlayCount)
            return false;
        var wallet = CurrencyWalletStore.Instance;
        return (ItemType)detail.CostItemType switch
        {
            ItemType.Coin => wallet.Coin.CurrentValue >= detail.CostItemVal,
            ItemType.AllCoin => wallet.TotalCoin.CurrentValue >= detail.CostItemVal,
            ItemType.GachaTicket => GachaTopStore.GetOwnedTicketCount(gacha.GachaId) >= detail.CostItemVal,
            _ => detail.CostItemVal == 0,
        };
    }
}
