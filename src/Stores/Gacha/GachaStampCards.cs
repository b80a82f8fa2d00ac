using System.Globalization;

namespace Ostra.Stores;

/// <summary>
/// Stamp cards: each draw stamps the next slot in the card's current phase and gives the player its
/// reward. The position in the phase is calculated from the total number of stamps, not taken from StampCountInPhase.
/// </summary>
public static class GachaStampCards
{
    /// <summary>The index of the next slot, beginning with 0. If the card is full, there is no slot with this index.</summary>
    public static int NextSlotIndex(PlayerGachaStampRecord player)
    {
        if (GachaAPI.FindGachaStamp(player.GachaStampId) is not { } card) return int.MaxValue;
        int Places(int phase) => GachaAPI.GetStampPhaseRewards(card.GachaStampId, phase).Count;
        var phases = GachaAPI.GetStampPhases(card.PhasePatternId);
        var inEarlierLoops = player.PhaseLoopCount * phases.Sum(phase => Places(phase.PhaseId));
        var inEarlierPhases = phases.Where(phase => phase.PhaseId < player.StampPhase).Sum(phase => Places(phase.PhaseId));
        var index = player.StampCount - inEarlierLoops - inEarlierPhases;
        var places = Places(player.StampPhase);
        return places > 0 && ModeOf(GachaAPI.FindStampPhase(card.PhasePatternId, player.StampPhase)) == StampPhaseMode.LoopCount
            ? index % places : index;
    }

    static StampPhaseMode ModeOf(GachaStampPhasePatternEntity? phase) => (StampPhaseMode)(phase?.StampContinueType ?? 0);

    /// <summary>The reward for the next stamp; null if the card is full.</summary>
    static GachaStampEntity? NextReward(PlayerGachaStampRecord player) =>
        GachaAPI.GetStampPhaseRewards(player.GachaStampId, player.StampPhase).ElementAtOrDefault(NextSlotIndex(player));

    public static bool HasFreeSlot(int gachaId, int gachaStampId) =>
        NextReward(GachaStampAPI.GetOrCreate(gachaId, gachaStampId)) is not null;

    /// <summary>
    /// Returns the id of the better draw that is the reward for the next stamp, or 0 if the reward is
    /// something else or the card is full. The player gets the better draw instead of the one that earns the stamp.
    /// </summary>
    public static int SlotRewardDetailOfNextStamp(int gachaId, string gachaType, int gachaStampId)
    {
        var reward = NextReward(GachaStampAPI.GetOrCreate(gachaId, gachaStampId));
        if (reward is null || !GachaAPI.IsImmediateTicket(reward.ItemType)) return 0;
        return GachaAPI.FindDetailEntryByCostType(gachaId, (ItemType)reward.ItemType, gachaType)?.GachaDetailId ?? 0;
    }

    /// <summary>Builds one card for each phase.</summary>
    /// <param name="isAdding">Whether the next stamp is shown as it is being added.</param>
    public static List<GachaStampCardDto> Build(int gachaId, int gachaStampId, bool isAdding)
    {
        if (GachaAPI.FindGachaStamp(gachaStampId) is not { } card) return [];
        var player = GachaStampAPI.GetOrCreate(gachaId, gachaStampId);
        var phases = GachaAPI.GetStampPhases(card.PhasePatternId);
        return
        [
            .. phases.Select(phase =>
            {
                var places = BuildPlaces(player, phase.PhaseId, isAdding);
                return new GachaStampCardDto(places.Exists(place => place.IsStampedNow), gachaStampId, card.Name, card.HeaderImg,
                    card.HeaderText, places, phase.PhaseId, phases.Count, ModeOf(phase));
            }),
        ];
    }

    static List<GachaStampRewardDto> BuildPlaces(PlayerGachaStampRecord player, int phase, bool isAdding)
    {
        var (stamped, added) = phase.CompareTo(player.StampPhase) switch
        {
            < 0 => (int.MaxValue, 0),
            > 0 => (-1, 0),
            _ => (NextSlotIndex(player), isAdding ? 1 : 0),
        };
        return
        [
            .. GachaAPI.GetStampPhaseRewards(player.GachaStampId, phase).Select((reward, i) =>
            {
                var (isStamped, isNext, isNew) = GachaStampRewardDto.StateOf(i, stamped, added);
                return new GachaStampRewardDto(i + 1, (ItemType)reward.ItemType, reward.ItemId, reward.ItemValue, isStamped, isNext, isNew,
                    player.GachaId);
            }),
        ];
    }

    /// <summary>
    /// Stamps the card for a draw, and sends the reward to the gift box. If the reward is a
    /// better draw, there is nothing to send, because it has already replaced this draw.
    /// </summary>
    /// <returns>The cards with the stamp as it is being added, and the phase that contains it; null if the card was full.</returns>
    public static (IReadOnlyList<GachaStampCardDto> Cards, GachaStampCardDto? Stamped) Advance(int gachaId, int gachaStampId)
    {
        var cards = Build(gachaId, gachaStampId, isAdding: true);
        var player = GachaStampAPI.GetOrCreate(gachaId, gachaStampId);
        if (cards.Find(phase => phase.StampPhase == player.StampPhase && phase.IsStampedNow) is not { } stamped) return (cards, null);
        foreach (var place in stamped.Rewards) place.IsLast = true;

        RecordStore.Instance.InTransaction(() =>
        {
            var count = player.StampCount + 1;
            Give(stamped, stamped.Rewards.First(place => place.IsStampedNow), count);
            GachaStampAPI.SetStampCount(gachaId, gachaStampId, count);
            GachaStampAPI.SetStampCountInPhase(gachaId, gachaStampId, player.StampCountInPhase + 1);
            if (stamped.Rewards.All(place => place.IsStamped || place.IsStampedNow)) TurnPage(gachaId, player, stamped, cards);
        });
        return (cards, stamped);
    }

    static void Give(GachaStampCardDto card, GachaStampRewardDto place, int count)
    {
        if (GachaAPI.IsImmediateTicket((int)place.ItemType)) return;
        var item = new ItemAmount(place.ItemType, place.ItemValue, place.ItemId.ToString(CultureInfo.InvariantCulture));
        var description = LocalizedText.Format("gacha-top-store-stamp-reward-description", card.Title);
        RewardReceiveActions.ReceiveRewards([new(item, new(RewardRoute.GachaStamp, [card.GachaStampId, place.Number]),
            description, 0, RewardKeyFactory.ForGachaStamp(place.GachaId, card.GachaStampId, count, item))]);
    }

    static void TurnPage(int gachaId, PlayerGachaStampRecord player, GachaStampCardDto full, IReadOnlyList<GachaStampCardDto> cards)
    {
        var phase = player.StampPhase;
        var loops = player.PhaseLoopCount;
        switch (full.PhaseMode)
        {
            case StampPhaseMode.Single when cards.Any(card => card.StampPhase == phase + 1):
                GachaStampAPI.SetPhase(gachaId, full.GachaStampId, phase + 1, 0, loops);
                break;
            case StampPhaseMode.LoopCount:
                GachaStampAPI.SetPhase(gachaId, full.GachaStampId, phase, player.StampCount, loops);
                break;
            case StampPhaseMode.LoopPhase:
                GachaStampAPI.SetPhase(gachaId, full.GachaStampId, 1, 0, loops + 1);
                break;
        }
    }
}
