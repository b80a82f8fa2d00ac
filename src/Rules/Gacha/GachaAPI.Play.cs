using Shared.Utility;

namespace Ostra;

/// <summary>This part plays a gacha: it draws, charges the player, hands over the items, and chooses the effects that are shown before the result.</summary>
public static partial class GachaAPI
{
    /// <param name="lotteryDetailId">The detail row to draw from, if it isn't the one that is paid for; otherwise 0.</param>
    /// <param name="step">The player's step in a step-up gacha.</param>
    /// <param name="alongside">Further changes, made in the same transaction in which the player gets the items.</param>
    /// <exception cref="Exception">The payment has failed. Nothing was handed over.</exception>
    /// <exception cref="OperationCanceledException">UnfinishedDraws has completed the draw while this method was waiting for the payment.</exception>
    public static async Task<GachaDrawResultDto> PlayGachaAsync(int gachaId, int gachaDetailId, int lotteryDetailId, string gachaType,
        int step, Action? alongside = null)
    {
        // The tutorial's gachas are available to every new player, whatever their dates.
        var isTutorial = IsTutorialGacha(gachaId);
        if (FindGacha(gachaId, onlyOpen: !isTutorial) is not { } gacha) return new(GachaDrawResult.OutOfTerm);
        if (FindDetailEntry(gachaDetailId, gachaType) is not { } detail) return new(GachaDrawResult.LotFail);
        var lottery = (lotteryDetailId == 0 ? null : FindDetailEntry(lotteryDetailId, gachaType)) ?? detail;

        var isPaid = !isTutorial && detail.CostItemVal > 0;
        var purpose = PaymentPurpose.ForDraw(detail.GachaDetailId, lottery.GachaDetailId);
        var begun = isPaid ? PendingPaymentAPI.Find(purpose) : null;
        var drawn = begun is null ? DrawPatterns(lottery, gachaType, step) : PendingPaymentAPI.GetDrawn(begun);
        if (drawn.Count == 0) return new(GachaDrawResult.LotFail);

        var payment = isPaid ? PendingPaymentAPI.OpenDraw(purpose, gachaId, detail.GachaDetailId, drawn) : null;
        if (!isTutorial) await PayAsync(detail, drawn, payment);
        // UnfinishedDraws, which runs on the home map and before other draws, has completed this one meanwhile. The home map shows the results.
        if (PendingPaymentAPI.IsSettled(payment)) throw new OperationCanceledException();
        return HandOver(gacha, detail, drawn, payment, alongside);
    }

    static List<PatternEntity> DrawPatterns(IGachaDetailEntity detail, string gachaType, int step) =>
        (ItemType)detail.CostItemType == ItemType.ImmediateGachaDefiniteSelect
            ? DrawPatternsWithSelectFix(detail.NormalCnt, detail.NormalGroupId, detail.GachaId, gachaType, step)
            : DrawPatterns(detail.NormalCnt, detail.NormalGroupId, detail.FixCnt, detail.FixGroupId);

    /// <summary>Hands over the items of a draw that has been paid for.</summary>
    public static GachaDrawResultDto HandOver(GachaBaseEntity gacha, IGachaDetailEntity detail, IReadOnlyList<PatternEntity> drawn,
        PlayerPaymentRecord? payment, Action? alongside = null)
    {
        List<GachaResultItemDto> results = [];
        Store.InTransaction(() =>
        {
            if (payment is not null) PendingPaymentAPI.Settle(payment);
            results = BuildDrawResults(gacha.GachaId, detail.GachaDetailId, gacha.GachaType, drawn);
            alongside?.Invoke();
        });
        ApplyRankUpEffects(results);
        var voice = SelectVoiceEffect(results);
        var movie = SelectMovieEffect(results);
        if (!IsTutorialGacha(gacha.GachaId)) Analytics.PlayGacha(gacha.GachaId, GetPlayKind(detail));
        if (gacha.CampaignUniqIds != AppConstants.UnsetText)
            LogLotteryCampaign(ItemType.Character, [.. gacha.CampaignUniqIds.Split(',').Select(NumberText.OrZero)], results);
        return new(GachaDrawResult.Success, results, voice, movie);
    }

    // Paying. The backend is also told what the player gets.

    /// <param name="payment">Null for a free draw.</param>
    /// <param name="isRecall">Whether to pay nothing now, and only ask if an earlier payment was booked.</param>
    public static Task PayAsync(IGachaDetailEntity detail, IReadOnlyList<PatternEntity> drawn, PlayerPaymentRecord? payment,
        bool isRecall = false)
    {
        var cost = (ItemType)detail.CostItemType;
        var isTicket = cost == ItemType.GachaTicket;
        var validateId = isTicket ? detail.GachaDetailId : detail.SpendServerValidateId;
        var route = new SpendRouteKey(SpendRoute.Gacha, detail.GachaDetailId);
        if (payment is null) return AcquireAsync(validateId, route, drawn);
        var ticketId = isTicket ? GetTicketId(detail.GachaId) : 0;
        return SpendAndAcquireAsync(cost, detail.CostItemVal, ticketId, validateId, route, drawn, payment, isRecall);
    }

    public static Task AcquireAsync(int validateId, SpendRouteKey route, IEnumerable<PatternEntity> drawn) =>
        EventBus.Instance.PublishAsync(new FreeSpendAction(validateId, route, ToItems(drawn)));

    public static Task SpendAndAcquireAsync(ItemType cost, int amount, int ticketId, int validateId, SpendRouteKey route,
        IEnumerable<PatternEntity> drawn, PlayerPaymentRecord? payment = null, bool isRecall = false) =>
        SpendItemsAndAcquireAsync([new(cost, amount, $"{ticketId}")], validateId, route, ToItems(drawn), payment, isRecall);

    public static Task SpendItemsAndAcquireAsync(IReadOnlyList<ItemAmount> costs, int validateId, SpendRouteKey route,
        IReadOnlyList<ItemAmount> obtained, PlayerPaymentRecord? payment = null, bool isRecall = false) =>
        EventBus.Instance.PublishAsync(new SpendCurrencyAction(costs, validateId, route, obtained, payment, isRecall));

    static ItemAmount[] ToItems(IEnumerable<PatternEntity> drawn) =>
        [.. drawn.Select(pattern => new ItemAmount((ItemType)pattern.ItemType, pattern.ItemVal, $"{pattern.ItemId}"))];

    // Handing over

    /// <summary>Gives the player the drawn items. In the tutorial nothing is given yet, as players draw until they like the result.</summary>
    public static List<GachaResultItemDto> BuildDrawResults(int gachaId, int gachaDetailId, string gachaType,
        IReadOnlyList<PatternEntity> drawn)
    {
        var isTutorial = IsTutorialGacha(gachaId);
        var results = new List<GachaResultItemDto>(drawn.Count);
        foreach (var pattern in drawn)
        {
            var result = new GachaResultItemDto
            {
                GachaId = gachaId, GachaDetailId = gachaDetailId, GachaType = GameEnumHelpers.ParseGachaKind(gachaType),
                ItemType = pattern.ItemType, ItemId = pattern.ItemId, RewardVal = pattern.ItemVal,
            };
            if ((ItemType)pattern.ItemType == ItemType.Character) AddCharacter(result, isTutorial);
            else if ((ItemType)pattern.ItemType == ItemType.SupportCard) AddCard(result, isTutorial);
            // Items that the player owns already, or that were drawn twice, aren't new.
            if (isTutorial && (IsOwned(result) || IsRepeated(result))) result.IsNew = false;
            results.Add(result);
        }
        if (isTutorial) return results;
        ActionLog.Send(ActionLogType.AcquireItem,
            [.. drawn.Select(pattern => $"{(ItemType)pattern.ItemType},{pattern.ItemId},1,{RewardRoute.Gacha},{gachaDetailId}")]);
        PlayerMissionAPI.AddProgressByKey(MissionKeys.Gacha, gachaId, amount: drawn.Count);
        GachaHistoryAPI.AddHistory(results);
        GachaHistoryAPI.PurgeOldHistory();
        return results;

        bool IsRepeated(GachaResultItemDto result) =>
            results.Exists(earlier => earlier.ItemType == result.ItemType && earlier.ItemId == result.ItemId);
    }

    static bool IsOwned(GachaResultItemDto result)
    {
        if (result.Character is not null) return CharacterAPI.Find(result.ItemId) is not null;
        return SupportCardAPI.Get(result.ItemId) is not null;
    }

    static void AddCharacter(GachaResultItemDto result, bool isTutorial)
    {
        var id = result.ItemId;
        result.AddResult = isTutorial ? AddResult.Unlock : CharacterAPI.Acquire(id, isGacha: true, result.GachaDetailId, sendLog: false);
        result.Character = CharacterMasterAPI.GetCharacterEntity(id);
        result.PlayableCharacter = CharacterMasterAPI.GetCharacterBattleEntity(id);
        result.Rarity = result.PlayableCharacter?.Rarity ?? 0;
        Complete(result, displayKind: 1, CharacterAPI.Find(id)?.LimitBreakCount ?? 0, "chara");
        if (!isTutorial) HideoutAPI.GrantHideoutCharacter(id);
        ShopPackMasterAPI.StartGachaCharaPackSales(result.GachaId, id);
        ShopAppealAPI.RegisterSkinVoicePackAppeals(result.GachaId, id);
    }

    static void AddCard(GachaResultItemDto result, bool isTutorial)
    {
        result.AddResult = isTutorial ? AddResult.Unlock
            : SupportCardAPI.Acquire(result.ItemId, isGacha: true, result.GachaDetailId, sendLog: false);
        result.Card = SupportCardMasterAPI.GetSupportCardEntity(result.ItemId);
        result.Rarity = SupportCardMasterAPI.GetRarity(result.ItemId);
        Complete(result, displayKind: 2, SupportCardAPI.Get(result.ItemId)?.LimitBreakCount ?? 0, "card");
    }

    /// <summary>
    /// Completes the result. An item that the player already owns breaks its limit or, if there is none left to break, is converted to Ostra coins.
    /// </summary>
    static void Complete(GachaResultItemDto result, int displayKind, int limitBreakCount, string kind)
    {
        if (result.AddResult is AddResult.Unlock or AddResult.LimitBreak or AddResult.OstraCoin) result.SlotIndex = displayKind;
        if (result.AddResult is AddResult.LimitBreak or AddResult.OstraCoin) result.LimitBreakCount = limitBreakCount;
        if (result.AddResult == AddResult.OstraCoin)
        {
            result.BeforeConvertItemType = result.ItemType;
            result.RewardVal = CommonConstants.GetInt($"gacha_convert_{kind}_rarity_{result.Rarity}");
            GrantConvertedOstraCoin(result.RewardVal, result.GachaDetailId);
        }
        result.IsNew = result.LimitBreakCount == 0;
    }

    public static void GrantConvertedOstraCoin(int amount, int gachaDetailId) =>
        EventBus.Instance.Publish(new AcquireOstraCoinAction(
            RewardEntryFactory.Create(new(ItemType.OstraCoin, amount), new(RewardRoute.Gacha, gachaDetailId))));

    // Effects before the result. Each chance is in percent.

    /// <summary>Chooses the items that look less rare until they are revealed.</summary>
    public static void ApplyRankUpEffects(IEnumerable<GachaResultItemDto> results)
    {
        foreach (var result in results)
        {
            if (result.Rarity <= 1) continue;
            result.IsRarityUp = result.Rarity > 3 || Chance($"rarity_{result.Rarity}_rankup_effect");
            if (result.IsRarityUp) result.GroupId = Dice.Shared.Range(1, result.Rarity);
        }
    }

    /// <summary>Returns the type of item that a voice announces, or None if there is no voice.</summary>
    public static ItemType SelectVoiceEffect(IEnumerable<GachaResultItemDto> results)
    {
        var announced = results.FirstOrDefault(result => result.Rarity == 3 && Chance("rarity_3_voice_effect"));
        return announced is null ? ItemType.None : ToItemType(announced.ItemType);
    }

    public static RankUpEffect SelectMovieEffect(IReadOnlyList<GachaResultItemDto> results)
    {
        if (results.Any(result => result.Rarity == 3 && Chance("rarity_3_movie_effect"))) return RankUpEffect.Rarity3;
        if (results.Any(result => result.Rarity == 2 && Chance("rarity_2_movie_effect"))) return RankUpEffect.Rarity2;
        return RankUpEffect.Default;
    }

    static bool Chance(string constant) => Dice.Shared.Range(0, 100) < GetConstant(constant);

    /// <summary>Reports the draw to the backend's log if it contains one of a campaign's couriers.</summary>
    public static void LogLotteryCampaign(ItemType type, IReadOnlyCollection<int> uniqIds, IEnumerable<GachaResultItemDto> results)
    {
        var matches = results.Where(IsOfCampaign).ToList();
        if (matches.Count == 0) return;
        var itemIds = string.Join(',', matches.Select(result => result.ItemId));
        ActionLog.Send(ActionLogType.GachaLotteryCampaign, $"{matches[0].GachaId},{matches[0].GachaDetailId},{type},{itemIds}");

        bool IsOfCampaign(GachaResultItemDto result) =>
            result.ItemType == (int)type && result.Character is { } character && uniqIds.Contains(character.UniqId);
    }
}
