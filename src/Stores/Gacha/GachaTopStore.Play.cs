using Ostra.Data;

namespace Ostra.Stores;

partial class GachaTopStore
{
    bool _isPlaying;

    /// <summary>Also says whether it was asked for on the screen with the results.</summary>
    public Signal<(GachaPlayConfirmDto Confirm, bool IsOnResultScreen)> PlayConfirmRequested { get; } = new();
    public Signal<Unit> PlayFinished { get; } = new();
    public Signal<Unit> GachaOutOfTerm { get; } = new();
    public GachaDrawResultDto? LastPlayResult { get; set; }

    void OnOpenConfirm(OpenGachaPlayConfirmAction action)
    {
        // The screen with the results asks for a gacha that this store may never have shown.
        if (GachaAPI.FindGacha(action.GachaId, onlyOpen: false) is not { } gacha || GachaAPI.FindDetailEntry(action.GachaDetailId, gacha.GachaType) is not { } detail) return;
        var isStepUp = TypeOf(gacha) == GachaType.StepUp;
        if (isStepUp) _step = (GachaStepupDetailEntity)detail;
        var ticket = IsTicketCost((ItemType)detail.CostItemType) ? GachaAPI.FindTicketByGacha(gacha.GachaId) : null;
        var wallet = CurrencyWalletStore.Instance;
        PlayConfirmRequested.Publish((new(gacha, detail, isStepUp ? GachaAPI.GetStepupDetailsOfGacha(gacha.GachaId) : [], isStepUp ? GachaStepupAPI.Find(gacha.GachaId) : null,
            wallet.Coin.CurrentValue, wallet.FreeCoin.CurrentValue, ticket is null ? 0 : GetOwnedTicketCount(gacha.GachaId), LimitOf(detail), GachaFreePlayRules.GetUsedFreePlays(detail),
            ticket?.TicketName ?? "", ticket?.ResourceName ?? "", ticket is null ? "" : RewardLookup.GetName(ItemType.GachaTicket, ticket.GachaTicketId),
            ticket is null ? "" : RewardLookup.GetUnitWord(ItemType.GachaTicket, ticket.GachaTicketId), GachaAPI.GetPlayableState(gacha, detail)),
            Scenes.Active.Name == SceneNames.OutGameGachaResult));
    }

    async Task OnPlayAsync(PlayGachaAction action, CancellationToken cancellation)
    {
        // A second tap while the first draw runs must not pay again.
        if (_isPlaying) return;
        if (GachaAPI.FindGacha(action.GachaId, onlyOpen: !GachaAPI.IsTutorialGacha(action.GachaId)) is not { } gacha)
        {
            GachaOutOfTerm.Publish();
            return;
        }
        IReadOnlyList<GachaStampCardDto> cards;
        GachaStampCardDto? stamped;
        _isPlaying = true;
        try
        {
            (cards, stamped) = await DrawAsync(gacha, action.GachaDetailId);
        }
        finally
        {
            _isPlaying = false;
        }
        if (stamped is not null)
        {
            var closed = new TaskCompletionSource();
            StampCardRequested.Publish((cards, stamped.StampPhase, () => closed.TrySetResult()));
            await closed.Task;
        }
        PlayFinished.Publish();
    }

    /// <summary>What a draw changes is stored before anything of it is shown.</summary>
    async Task<(IReadOnlyList<GachaStampCardDto> Cards, GachaStampCardDto? Stamped)> DrawAsync(GachaBaseEntity gacha, int gachaDetailId)
    {
        var gachaId = gacha.GachaId;
        var detail = GachaAPI.FindDetailEntry(gachaDetailId, gacha.GachaType);
        var stampId = detail?.GachaStampId ?? 0;
        var bonus = stampId > 0 ? GachaStampCards.SlotRewardDetailOfNextStamp(gachaId, gacha.GachaType, stampId) : 0;
        var result = await GachaAPI.PlayGachaAsync(gachaId, gachaDetailId, bonus, gacha.GachaType, GachaStepupAPI.Find(gachaId)?.GachaStepupCount ?? 0);
        if (result.Result != GachaDrawResult.Success)
        {
            Log.Error($"gacha {gachaId}, {gachaDetailId}: {result.Result}");
            throw new GameException(ErrorPopupTexts.DefaultErrorTitle, string.Format(ErrorPopupTexts.DefaultErrorDescription, (int)result.Result), FollowUpAction.Through);
        }
        LastPlayResult = result;
        (IReadOnlyList<GachaStampCardDto>, GachaStampCardDto?) stamps = ([], null);
        RecordStore.Instance.Together(() =>
        {
            if (detail is GachaStepupDetailEntity step) TakeStep(step);
            if (stampId > 0) stamps = GachaStampCards.Advance(gachaId, stampId);
        });
        return stamps;
    }

    void TakeStep(GachaStepupDetailEntity played)
    {
        var steps = GachaAPI.GetStepupDetailsOfGacha(played.GachaId);
        GachaStepupAPI.AddGachaCount(played.GachaId);
        if (played.GachaStepupCount < steps.Count(step => step.GachaStampId > 0)) GachaStepupAPI.AdvanceStep(played.GachaId);
        Analytics.StepUpGachaCount(played.GachaId, played.GachaStepupCount);
        _step = steps.Find(step => step.GachaStepupCount == GachaStepupAPI.GetOrNew(played.GachaId).GachaStepupCount);
    }
}
