using Ostra.Orrisel.UploadUserData.Deck;

namespace Ostra.Stores;

/// <summary>The team's rank: it rises with the strongest deck, never falls, and each rank is rewarded once.</summary>
partial class DeckStore
{
    readonly ReactiveProperty<DeckRankDto> _currentDeckRank = new(new(DeckRankType.G, 0, 0, ""));

    public ReadOnlyReactiveProperty<DeckRankDto> CurrentDeckRank => _currentDeckRank;
    public Signal<DeckRankDto> DeckRankShown { get; } = new();

    /// <summary>Whether the edited decks would raise the rank, and the rank that they would reach.</summary>
    public Signal<(bool IsRise, DeckRankDto Rank)> RankPreview { get; } = new();
    public Signal<DeckRankChangeDto> RankUpResult { get; } = new();

    /// <summary>The deck of the player whose profile is looked at.</summary>
    public IReadOnlyList<SharedDeckCharacter> OtherUserDeck { get; set; } = [];

    public static DeckRankDto MakeRankDto(int power, string label = "") => DeckRankMasterAPI.GetDeckRankEntityOfPower(power) is { } rank
        ? new((DeckRankType)rank.DeckRankType, rank.DeckRankPower, power, label) : new(DeckRankType.G, 0, power, label);

    /// <summary>The power of the strongest deck, including the motorcycle.</summary>
    public int GetHighestDeckPower() =>
        Decks.CurrentValue.GroupBy(slot => slot.DeckId).Select(deck => deck.Sum(slot => slot.Power)).DefaultIfEmpty().Max() + BikePower();

    /// <summary>The current rank, but with the power that the decks have by now. A higher rank is only granted on the map, or when decks are saved.</summary>
    public DeckRankDto RankWithCurrentPower => _currentDeckRank.Value with { MaxValue = Math.Max(_currentDeckRank.Value.MaxValue, GetHighestDeckPower()) };

    /// <summary>What the parts on the motorcycle add to every deck.</summary>
    public static int BikePower() => SkillDeckLoader.LoadDeck().TotalPower();

    protected override void OnApplied()
    {
        var rank = MakeRankDto(GetHighestDeckPower());
        RankPreview.Publish((MakeRankDto(StatusAPI.GetHighestDeckPower()).DeckRankType < rank.DeckRankType, rank));
    }

    /// <summary>The power of the deck in use: couriers, their keepsakes and the motorcycle.</summary>
    public static int CurrentDeckPower() => DeckAPI.GetCurrentDeck().Sum(row => Read(row).Power) + BikePower();

    /// <summary>Saves the power of the deck in use, for the profile and for missions.</summary>
    public static void RefreshMaxTotalPower()
    {
        var total = CurrentDeckPower();
        StatusAPI.SetDeckPower(total);
        PlayerMissionAPI.SetProgressByKey(MissionKeys.MaxTotalPower, total);
    }

    Task OnRankUpAsync(ProcessDeckRankUpAction action, CancellationToken cancellation) => TellAsync(isRankUp: true, cancellation);

    /// <summary>Processes changes one after another, so that each rank is rewarded once, and others see the latest deck.</summary>
    async Task TellAsync(bool isRankUp, CancellationToken cancellation)
    {
        await _lock.WaitAsync(cancellation);
        try
        {
            await (isRankUp ? ProcessRankUpAsync(cancellation) : ShareDeckAsync(cancellation));
        }
        finally
        {
            _lock.Release();
        }
    }

    async Task ProcessRankUpAsync(CancellationToken cancellation)
    {
        var power = GetHighestDeckPower();
        var before = MakeRankDto(StatusAPI.GetHighestDeckPower());
        var after = MakeRankDto(power);
        var lastRank = DeckRankAPI.GetCurrentRank();
        if (lastRank >= (int)after.DeckRankType)
        {
            GrantRankRewards(lastRank);
            RankUpResult.Publish(new(false, null, null, []));
            if (power <= before.MaxValue) return;
            StatusAPI.SetHighestDeckPower(power);
            _currentDeckRank.Value = after;
            await ShareDeckAsync(cancellation);
            return;
        }
        // If the rewards can't be given, the rank rises next time.
        if (GrantRankRewards((int)after.DeckRankType) is not { } granted) return;
        StatusAPI.SetHighestDeckPower(power);
        _currentDeckRank.Value = after;
        RankUpResult.Publish(new(true, before, after,
            [.. granted.Where(rank => rank.DeckRankType > lastRank)
                .Select(rank => (DeckRankMasterAPI.GetReward(rank), rank.RewardAmount))]));
        ActionLog.Send(ActionLogType.TeamRankUp, $"{after.DeckRankType}");
        for (var rank = (int)before.DeckRankType + 1; rank <= (int)after.DeckRankType; rank++) Analytics.TrackLevelReached(rank);
        await ShareDeckAsync(cancellation);
    }

    /// <summary>
    /// Sends the rewards of all ranks that aren't marked as received to the gift box. In older
    /// versions, this mark could get lost, so rewards that are already there aren't sent again.
    /// </summary>
    /// <returns>The ranks that are marked as received by this call; null if it failed.</returns>
    static List<DeckRankEntity>? GrantRankRewards(int upToRank)
    {
        try
        {
            var ranks = DeckRankMasterAPI.GetDeckRankEntitiesBetween(1, upToRank).FindAll(rank => !DeckRankAPI.IsReceived(rank.DeckRankId));
            if (ranks.Count == 0) return ranks;
            var sent = GiftBoxAPI.GetAll().Select(gift => gift.RouteId).ToHashSet();
            var rewards = ranks.Select(MakeRankReward).Where(reward => !sent.Contains(reward.RewardRoute.RouteText)).ToList();
            RecordStore.Instance.InTransaction(() =>
            {
                RewardReceiveActions.ReceiveRewards(rewards);
                DeckRankAPI.MarkReceived([.. ranks.Select(rank => rank.DeckRankId)]);
            });
            return ranks;
        }
        catch (Exception failure) when (failure is not OutOfMemoryException)
        {
            Log.Warning($"rewards for the team rank not sent: {failure.Message}");
            return null;
        }
    }

    static GiftItemDto MakeRankReward(DeckRankEntity rank)
    {
        var item = new ItemAmount((ItemType)rank.RewardItemType, rank.RewardAmount, rank.OptionId);
        var description = CommonTexts.Format("gift_box_team_rank_desc", ((DeckRankType)rank.DeckRankType).DisplayName());
        return new(item, new(RewardRoute.DeckRankReward, rank.DeckRankId), description, rank.ServerValidateId,
            RewardKeyFactory.ForTeamRankReward(rank.DeckRankId, item));
    }

    /// <summary>Uploads the deck for others to see. It is uploaded again after the next change, so a failure doesn't matter.</summary>
    static async Task ShareDeckAsync(CancellationToken cancellation)
    {
        try
        {
            await UserProfileActions.UploadProfileDeckAsync(cancellation);
        }
        catch (Exception unsent) when (unsent is not OutOfMemoryException)
        {
            Log.Warning($"deck not shared: {unsent.Message}");
        }
    }

    async Task OnLoadUserDeckAsync(LoadUserDeckAction action, CancellationToken cancellation)
    {
        try
        {
            var deck = await UserDataSnapshots.LoadDeckAsync(action.UserId, cancellation)
                ?? throw new InvalidOperationException($"{action.UserId} has no deck");
            OtherUserDeck = [.. deck.Select(Describe).OfType<SharedDeckCharacter>()];
        }
        catch (Exception failure) when (!cancellation.IsCancellationRequested)
        {
            throw new Code1301TextException(failure, action.UserId);
        }
    }

    static SharedDeckCharacter? Describe(UserDeckCharaForJson member)
    {
        var awakening = member.Rarity == (int)Rarity.Star4 ? 1 : 0;
        var detail = CharacterAPI.BuildDetail(member.CharaUniqId, member.CurrentExp, member.LimitBreakCount, member.CurrentSkillLevel, awakening);
        return detail is null ? null : new(member.CharaUniqId, member.AnotherCostumeSkinId, detail);
    }
}

/// <summary>A courier of another player's deck.</summary>
public sealed record SharedDeckCharacter(int UniqId, int CostumeSkinId, AwakeningCharacterStatus Status);
