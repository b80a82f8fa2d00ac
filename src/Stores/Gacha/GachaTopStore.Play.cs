namespace Ostra.Stores;

partial class GachaTopStore
{
    bool _isPlaying;

    /// <summary>The draw to confirm, and whether the result screen has requested it.</summary>
    public Signal<(GachaPlayConfirmDto Confirm, bool IsOnResultScreen)> PlayConfirmRequested { get; } = new();
    public Signal<Unit> PlayFinished { get; } = new();
    public Signal<Unit> GachaOutOfTerm { get; } = new();
    public GachaDrawResultDto? LastPlayResult { get; set; }

    void OnOpenConfirm(OpenGachaPlayConfirmAction action)
    {
        // The screen with the results asks for a gacha that this store may never have shown.
        if (GachaAPI.FindGacha(action.GachaId, onlyOpen: false) is not { } gacha
            || GachaAPI.FindDetailEntry(action.GachaDetailId, gacha.GachaType) is not { } detail) return;
        // Check this before the popup opens: players shouldn't buy gems for a draw that is no longer available.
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
        if (TypeOf(gacha) == GachaType.StepUp) _step = (GachaStepupDetailEntity)detail;
        PlayConfirmRequested.Publish((BuildConfirm(gacha, detail), Scenes.Active.Name == SceneNames.OutGameGachaResult));
    }

    GachaPlayConfirmDto BuildConfirm(GachaBaseEntity gacha, IGachaDetailEntity detail)
    {
        var isStepUp = TypeOf(gacha) == GachaType.StepUp;
        var wallet = CurrencyWalletStore.Instance;
        var confirm = new GachaPlayConfirmDto(
            Gacha: gacha,
            Detail: detail,
            StepDetails: isStepUp ? GachaAPI.GetStepupDetailsOfGacha(gacha.GachaId) : [],
            PlayerStepUp: isStepUp ? GachaStepupAPI.Find(gacha.GachaId) : null,
            PaidCoins: wallet.Coin.CurrentValue,
            FreeCoins: wallet.FreeCoin.CurrentValue,
            TicketCount: 0,
            LimitCount: LimitOf(detail),
            PlayedCount: GachaFreePlayRules.GetUsedFreePlays(detail),
            TicketName: "",
            TicketIconName: "",
            TicketItemName: "",
            TicketUnitName: "",
            Status: GachaAPI.GetPlayableState(gacha, detail));
        if (!IsTicketCost((ItemType)detail.CostItemType) || GachaAPI.FindTicketByGacha(gacha.GachaId) is not { } ticket) return confirm;
        return confirm with
        {
            TicketCount = GetOwnedTicketCount(gacha.GachaId),
            TicketName = ticket.TicketName,
            TicketIconName = ticket.ResourceName,
            TicketItemName = RewardLookup.GetName(ItemType.GachaTicket, ticket.GachaTicketId),
            TicketUnitName = RewardLookup.GetUnitWord(ItemType.GachaTicket, ticket.GachaTicketId),
        };
    }

    async Task OnPlayAsync(PlayGachaAction action, CancellationToken cancellation)
    {
        // A second tap while the first draw runs must not pay again.
        if (_isPlaying) return;
        var gacha = FindPlayable(action.GachaId);
        var detail = gacha is null ? null : GachaAPI.FindDetailEntry(action.GachaDetailId, gacha.GachaType);
        if (gacha is null || detail is not null && !CanStillPlay(detail))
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

    /// <summary>Returns null if the gacha has ended. The two gachas of the tutorial are always available.</summary>
    static GachaBaseEntity? FindPlayable(int gachaId) => GachaAPI.FindGacha(gachaId, onlyOpen: !GachaAPI.IsTutorialGacha(gachaId));

    /// <summary>Whether the draw is still available. Its button may still be visible after the pass that gives free draws has ended.</summary>
    bool CanStillPlay(IGachaDetailEntity detail)
    {
        if (IsUnlimited(detail)) return true;
        var isOfPass = GachaAPI.ParseLimitPlayType(detail.LimitPlayType) == GachaLimitPlayType.Vip;
        var state = isOfPass ? GachaFreePlayRules.GetFreePlayState(detail, _passes) : GachaFreePlayRules.GetCountedFreePlayState(detail);
        return state == GachaPlayState.CanPlay;
    }

    async Task<(IReadOnlyList<GachaStampCardDto> Cards, GachaStampCardDto? Stamped)> DrawAsync(GachaBaseEntity gacha, int gachaDetailId)
    {
        var gachaId = gacha.GachaId;
        var type = gacha.GachaType;
        var detail = GachaAPI.FindDetailEntry(gachaDetailId, type);
        // Finishing earlier draws can add stamps to the card, so the next reward is looked up again afterwards.
        var bonus = SlotReward();
        await UnfinishedDraws.FinishAsync(except: PaymentPurpose.ForDraw(gachaDetailId, bonus == 0 ? gachaDetailId : bonus));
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
        // In the tutorial, the player doesn't get the results yet, and can draw again.
        if (!GachaAPI.IsTutorialGacha(gachaId)) UnfinishedDraws.BeginPresentation(result);
        return stamps;

        int SlotReward() =>
            detail is { GachaStampId: > 0 } ? GachaStampCards.SlotRewardDetailOfNextStamp(gachaId, type, detail.GachaStampId) : 0;
    }

    /// <summary>Moves the steps and the stamp card forward after a draw.</summary>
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
