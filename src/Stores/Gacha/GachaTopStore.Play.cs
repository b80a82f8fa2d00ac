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
        if (GachaAPI.FindGacha(action.GachaId, onlyOpen: false) is not { } gacha
            || GachaAPI.FindDetailEntry(action.GachaDetailId, gacha.GachaType) is not { } detail) return;
        // Nobody should buy gems for what is over.
        if (!CanStillPlay(detail) || FindPlayable(action.GachaId) is null)
        {
            GachaOutOfTerm.Publish();
            return;
        }
        if (LacksChoice(gacha, detail))
        {
            RequestStampSelect(gacha);
            return;
        }
        var isStepUp = TypeOf(gacha) == GachaType.StepUp;
        if (isStepUp) _step = (GachaStepupDetailEntity)detail;
        var ticket = IsTicketCost((ItemType)detail.CostItemType) ? GachaAPI.FindTicketByGacha(gacha.GachaId) : null;
        var wallet = CurrencyWalletStore.Instance;
        PlayConfirmRequested.Publish((new(Gacha: gacha, Detail: detail,
            StepDetails: isStepUp ? GachaAPI.GetStepupDetailsOfGacha(gacha.GachaId) : [],
            PlayerStepUp: isStepUp ? GachaStepupAPI.Find(gacha.GachaId) : null, PaidCoins: wallet.Coin.CurrentValue,
            FreeCoins: wallet.FreeCoin.CurrentValue, TicketCount: ticket is null ? 0 : GetOwnedTicketCount(gacha.GachaId),
            LimitCount: LimitOf(detail), PlayedCount: GachaFreePlayRules.GetUsedFreePlays(detail), TicketName: ticket?.TicketName ?? "",
            TicketIconName: ticket?.ResourceName ?? "",
            TicketItemName: ticket is null ? "" : RewardLookup.GetName(ItemType.GachaTicket, ticket.GachaTicketId),
            TicketUnitName: ticket is null ? "" : RewardLookup.GetUnitWord(ItemType.GachaTicket, ticket.GachaTicketId),
            Status: GachaAPI.GetPlayableState(gacha, detail)), Scenes.Active.Name == SceneNames.OutGameGachaResult));
    }

    async Task OnPlayAsync(PlayGachaAction action, CancellationToken cancellation)
    {
        // A second tap while the first draw runs must not pay again.
        if (_isPlaying) return;
        if (FindPlayable(action.GachaId) is not { } gacha
            || GachaAPI.FindDetailEntry(action.GachaDetailId, gacha.GachaType) is { } detail && !CanStillPlay(detail))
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

    /// <summary>None when it has ended. New players draw the first two at any time.</summary>
    static GachaBaseEntity? FindPlayable(int gachaId) => GachaAPI.FindGacha(gachaId, onlyOpen: !GachaAPI.IsTutorialGacha(gachaId));

    /// <summary>The button may still stand there when the pass that gives free draws has ended.</summary>
    bool CanStillPlay(IGachaDetailEntity detail)
    {
        if (IsUnlimited(detail)) return true;
        var isOfPass = GachaAPI.ParseLimitPlayType(detail.LimitPlayType) == GachaLimitPlayType.Vip;
        return (isOfPass ? GachaFreePlayRules.GetFreePlayState(detail, _passes)
            : GachaFreePlayRules.GetCountedFreePlayState(detail)) == GachaPlayState.CanPlay;
    }

    async Task<(IReadOnlyList<GachaStampCardDto> Cards, GachaStampCardDto? Stamped)> DrawAsync(GachaBaseEntity gacha, int gachaDetailId)
    {
        var (gachaId, type) = (gacha.GachaId, gacha.GachaType);
        var detail = GachaAPI.FindDetailEntry(gachaDetailId, type);
        // It may have been this very draw that moved the card on.
        var bonus = SlotReward();
        await UnfinishedDraws.FinishAsync(except: GachaAPI.GetPurpose(gachaDetailId, bonus == 0 ? gachaDetailId : bonus));
        bonus = SlotReward();
        (IReadOnlyList<GachaStampCardDto>, GachaStampCardDto?) stamps = ([], null);
        var result = await GachaAPI.PlayGachaAsync(gachaId, gachaDetailId, bonus, type,
            StepOf(gacha), () => stamps = Advance(detail!));
        if (result.Result != GachaDrawResult.Success)
        {
            Log.Error($"gacha {gachaId}, {gachaDetailId}: {result.Result}");
            throw new GameException(ErrorPopupTexts.DefaultErrorTitle, ErrorPopupTexts.DefaultErrorDescription((int)result.Result),
                FollowUpAction.Through);
        }
        LastPlayResult = result;
        // New players have nothing yet: they draw until they like what they see.
        if (!GachaAPI.IsTutorialGacha(gachaId)) UnfinishedDraws.BeginFilm(result);
        return stamps;

        int SlotReward() =>
            detail is { GachaStampId: > 0 } ? GachaStampCards.SlotRewardDetailOfNextStamp(gachaId, type, detail.GachaStampId) : 0;
    }

    /// <summary>What a draw changes beside the things that it gives.</summary>
    internal (IReadOnlyList<GachaStampCardDto> Cards, GachaStampCardDto? Stamped) Advance(IGachaDetailEntity played)
    {
        if (played is GachaStepupDetailEntity step) TakeStep(step);
        return played.GachaStampId > 0 ? GachaStampCards.Advance(played.GachaId, played.GachaStampId) : ([], null);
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
