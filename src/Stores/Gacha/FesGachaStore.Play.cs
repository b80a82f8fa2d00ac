namespace Ostra.Stores;

partial class FesGachaStore
{
    bool _isPlaying;

    /// <summary>How the gauge moves. Call Confirm when the player has seen it.</summary>
    public Signal<(FesGachaGaugeProgressDto Progress, Action Confirm)> GaugeProgress { get; } = new();
    public Signal<Unit> ResultReady { get; } = new();
    public GachaDrawResultDto? LastResult { get; set; }

    async Task OnPlayAsync(FesGachaPlayAction action, CancellationToken cancellation)
    {
        if (_isPlaying) return;
        if (GachaAPI.FindGacha(action.GachaId, onlyOpen: true) is null
            || FesGachaMasterAPI.GetFesGachaEntity(action.GachaId) is not { } fes)
        {
            OutOfTerm.Publish();
            return;
        }
        if (FesGachaMasterAPI.GetGachaDetailEntity(action.GachaDetailId) is not { } detail) return;
        if (LimitOf(detail) != GachaLimitPlayType.None && Played(detail) >= detail.LimitPlayCount) return;
        GiftBoxFallbackException? waiting = null;
        _isPlaying = true;
        var before = 0;
        try
        {
            await UnfinishedDraws.FinishAsync(except: PaymentPurpose.ForDraw(detail.GachaDetailId, 0));
            before = FesGachaAPI.GetDrawCount(fes.FesGachaId);
            await DrawAsync(detail, fes.FesGachaId, before);
        }
        catch (GiftBoxFallbackException some)
        {
            waiting = some;
        }
        finally
        {
            _isPlaying = false;
        }
        if (LastResult is { } drawn) UnfinishedDraws.BeginPresentation(drawn);
        if (Progress(fes.FesGachaId, before) is { } progress)
        {
            var seen = new TaskCompletionSource();
            GaugeProgress.Publish((progress, () => seen.TrySetResult()));
            await seen.Task;
        }
        ResultReady.Publish();
        if (waiting is not null) throw waiting;
    }

    async Task DrawAsync(FesGachaDetailEntity detail, int fesGachaId, int before)
    {
        var purpose = PaymentPurpose.ForDraw(detail.GachaDetailId, 0);
        var drawn = PendingPaymentAPI.Find(purpose) is { } begun ? PendingPaymentAPI.GetDrawn(begun) : Draw(detail, fesGachaId, before);
        if (drawn.Count == 0) throw new InvalidOperationException($"nothing can be drawn with {detail.GachaDetailId}");
        var payment = detail.CostItemVal == 0 ? null : PendingPaymentAPI.OpenDraw(purpose, detail.GachaId, detail.GachaDetailId, drawn);
        await PayAsync(detail, drawn, payment);
        // The home map has completed the draw meanwhile, and shows its results.
        if (PendingPaymentAPI.IsSettled(payment)) throw new OperationCanceledException();
        await HandOverAsync(detail, fesGachaId, drawn, payment);
    }

    /// <summary>Gives the player the results of a paid draw, and the rewards that it reaches on the gauge.</summary>
    internal async Task HandOverAsync(FesGachaDetailEntity detail, int fesGachaId, IReadOnlyList<PatternEntity> drawn,
        PlayerPaymentRecord? payment)
    {
        var before = FesGachaAPI.GetDrawCount(fesGachaId);
        var after = before + detail.GachaCnt;
        var reached = FesGachaMasterAPI.GetFesRewardEntitiesOf(fesGachaId).FindAll(reward => reward.DrawCount > before
            && reward.DrawCount <= after && !FesGachaMasterAPI.IsImmediateTicketCost(reward.ItemType));
        await PurchaseTransaction.DeliverAsync(() =>
        {
            if (payment is not null) PendingPaymentAPI.Settle(payment);
            var results = GachaAPI.BuildDrawResults(detail.GachaId, detail.GachaDetailId, nameof(GachaType.Fes), drawn);
            GachaAPI.ApplyRankUpEffects(results);
            LastResult = new(GachaDrawResult.Success, results, GachaAPI.SelectVoiceEffect(results), GachaAPI.SelectMovieEffect(results));
            FesGachaAPI.AddFesGacha(fesGachaId);
            FesGachaAPI.AddDrawCount(fesGachaId, detail.GachaCnt);
            if (detail.FesGachaCoinAmount > 0)
                ItemAcquisitionActions.NotifyAcquired(new ItemAmount(ItemType.FesGachaCoin, detail.FesGachaCoinAmount),
                    new RewardRouteKey(RewardRoute.FesGachaReward, detail.GachaDetailId));
        },
        [
            .. from reward in reached
               let item = new ItemAmount((ItemType)reward.ItemType, reward.Amount, reward.ItemId > 0 ? $"{reward.ItemId}" : "")
               select RewardEntryFactory.Create(item, new(RewardRoute.FesGachaReward, fesGachaId), 0,
                   one => RewardKeyFactory.ForGachaStamp(detail.GachaId, fesGachaId, reward.DrawCount, one)),
        ]);
        Analytics.PlayGacha(detail.GachaId, LimitOf(detail) switch
        {
            GachaLimitPlayType.DailyCount => GachaPlayKind.DailyCount,
            GachaLimitPlayType.TotalCount => GachaPlayKind.TotalCount,
            _ => detail.GachaCnt > 9 ? GachaPlayKind.TenTimes : GachaPlayKind.Single,
        });
    }

    /// <summary>Makes the draws. Some rewards on the gauge improve a draw: the draw that reaches such a reward uses a better group.</summary>
    static List<PatternEntity> Draw(FesGachaDetailEntity detail, int fesGachaId, int before)
    {
        var presents = FesGachaMasterAPI.GetFesRewardEntitiesOf(fesGachaId)
            .FindAll(reward => FesGachaMasterAPI.IsImmediateTicketCost(reward.ItemType));
        var drawn = new List<PatternEntity>();
        for (var number = before + 1; number <= before + detail.GachaCnt; number++)
        {
            var better = BetterGroupOf(number);
            drawn.AddRange(better > 0 ? GachaAPI.DrawPatterns(0, 0, 1, better) : GachaAPI.DrawPatterns(1, detail.NormalGroupId, 0, 0));
        }
        return drawn;

        int BetterGroupOf(int number)
        {
            if (presents.Find(reward => reward.DrawCount == number) is not { } present) return 0;
            return FesGachaMasterAPI.GetGachaDetailEntityOfCost(detail.GachaId, (ItemType)present.ItemType)?.FixGroupId ?? 0;
        }
    }

    /// <inheritdoc cref="GachaAPI.PayAsync"/>
    internal static Task PayAsync(FesGachaDetailEntity detail, IReadOnlyList<PatternEntity> drawn, PlayerPaymentRecord? payment,
        bool isRecall = false)
    {
        var isTicket = IsForTickets(detail);
        var validateId = isTicket ? detail.GachaDetailId : detail.SpendServerValidateId;
        var route = new SpendRouteKey(SpendRoute.Gacha, detail.GachaDetailId);
        if (payment is null) return GachaAPI.AcquireAsync(validateId, route, drawn);
        return GachaAPI.SpendAndAcquireAsync((ItemType)detail.CostItemType, detail.CostItemVal,
            isTicket ? GachaAPI.GetTicketId(detail.GachaId) : 0, validateId, route, drawn, payment, isRecall);
    }

    /// <summary>Returns null if no reward was reached and none is left.</summary>
    static FesGachaGaugeProgressDto? Progress(int fesGachaId, int before)
    {
        var rewards = Rewards(fesGachaId);
        var after = FesGachaAPI.GetDrawCount(fesGachaId);
        var ahead = rewards.FindAll(reward => reward.Threshold > before && reward.Threshold <= after);
        if (rewards.Find(reward => reward.Threshold > after) is { } next) ahead.Add(next);
        return ahead.Count == 0 ? null : new([rewards.FindLast(reward => reward.Threshold <= before), .. ahead], after - before, after);
    }
}
