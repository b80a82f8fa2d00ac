namespace Ostra.Tests.Decks;

public sealed class DeckStoreTests : OnlineTest
{
    static DeckStore Store => DeckStore.Instance;
    readonly int[] _couriers;

    public DeckStoreTests()
    {
        var fighters = CharacterMasterAPI.GetAvailableCharacterEntities()
            .Where(row => CharacterMasterAPI.GetCharacterBattleEntity(row.UniqId) is not null);
        foreach (var character in fighters.Take(9))
            if (!CharacterAPI.IsOwned(character.UniqId)) CharacterAPI.AddNew(character.UniqId);
        foreach (var card in SupportCardMasterAPI.GetSupportCardEntities().Take(4)) SupportCardAPI.Unlock(card.UniqId);
        _couriers = [.. CharacterAPI.GetAll().Select(row => row.UniqId)];
        Store.Initialize(new(1, null, null, ""));
        Store.Activate();
    }

    static DeckSlotDto Slot(int slot, int deck = 1) => Store.Decks.CurrentValue.Single(other => other.DeckId == deck && other.SlotNumber == slot);
    static int Member(int slot) => Slot(slot).Character.ItemId;
    static int Power(int uniqId) => CharacterAPI.GetParameters(CharacterMasterAPI.GetCharacterBattleEntity(uniqId)!)!.TotalPower;

    static void Pick(int slot, int uniqId, DeckSlotPart part = DeckSlotPart.Character)
    {
        Bus.Publish(new SelectDeckSlotAction(Slot(slot), part));
        Bus.Publish(new PickDeckMemberAction(uniqId));
    }

    [Fact]
    public void The_sorting_for_a_closed_stage_is_deleted_and_can_be_saved_again_later()
    {
        const int closed = 999_999;
        ConditionalAPI.SetLimitCharacterOrder((int)SortOrder.DeAscending, closed);
        Bus.Publish(new CleanLimitConditionalsAction());
        Assert.Null(ConditionalAPI.FindLimitCharacterConditional(closed));
        ConditionalAPI.SetLimitCharacterOrder((int)SortOrder.DeAscending, closed);
        Reload();
        Assert.Equal((int)SortOrder.DeAscending, ConditionalAPI.FindLimitCharacterConditional(closed)?.OrderType);
    }

    [Fact]
    public void A_deck_edit_is_shown_when_applied_and_kept_when_saved() => Play(async () =>
    {
        var leader = Member(1);
        var second = _couriers[^1];
        Pick(2, second);
        Assert.Equal(0, Member(2));
        Bus.Publish(new ApplyDeckEditAction());
        Assert.Equal(second, Member(2));
        Pick(2, leader);                          // they change places
        Bus.Publish(new ApplyDeckEditAction());
        Assert.Equal((second, leader), (Member(1), Member(2)));
        await Bus.PublishAsync(new SaveDecksAction(false));
        Reload();
        Store.Initialize(new(1, null, null, ""));
        Assert.Equal((second, leader), (Member(1), Member(2)));
    });

    [Fact]
    public void A_deck_can_be_saved_while_the_previous_save_is_still_being_reported() => Play(async () =>
    {
        var reporting = Bus.PublishAsync(new SaveDecksAction(false));
        Assert.False(reporting.IsCompleted);
        Pick(2, _couriers[^1]);
        Bus.Publish(new ApplyDeckEditAction());
        await Task.WhenAll(reporting, Bus.PublishAsync(new SaveDecksAction(false)));
        Reload();
        Store.Initialize(new(1, null, null, ""));
        Assert.Equal(_couriers[^1], Member(2));
    });

    /// <summary>Puts two couriers who can each carry two keepsakes into the first slots.</summary>
    (int[] Couriers, int[] Cards) TakeStrongPair()
    {
        int[] strong = [.. _couriers.Where(id => CharacterMasterAPI.GetCharacterBattleEntity(id)!.Rarity >= 2).Take(2)];
        Pick(1, strong[0]);
        Pick(2, strong[1]);
        return (strong, [.. SupportCardAPI.GetAll().Select(row => row.UniqId).Take(3)]);
    }

    [Fact]
    public void Couriers_who_swap_slots_keep_their_keepsakes()
    {
        var (couriers, cards) = TakeStrongPair();
        Pick(1, cards[0], DeckSlotPart.Card01);
        Pick(2, cards[1], DeckSlotPart.Card02);
        Pick(1, couriers[1]);
        Bus.Publish(new ApplyDeckEditAction());
        Assert.Equal((couriers[1], 0, cards[1]), (Member(1), Slot(1).Card1.ItemId, Slot(1).Card2.ItemId));
        Assert.Equal((couriers[0], cards[0], 0), (Member(2), Slot(2).Card1.ItemId, Slot(2).Card2.ItemId));
    }

    [Fact]
    public void A_keepsake_is_moved_and_never_in_two_slots()
    {
        var (_, cards) = TakeStrongPair();
        Pick(1, cards[0], DeckSlotPart.Card01);
        Pick(1, cards[1], DeckSlotPart.Card02);
        Pick(2, cards[2], DeckSlotPart.Card01);
        Pick(2, cards[0], DeckSlotPart.Card01);   // taken from the first courier, who gets the third keepsake instead
        Pick(1, cards[1], DeckSlotPart.Card01);   // swapped within one courier
        Bus.Publish(new ApplyDeckEditAction());
        Assert.Equal([cards[1], cards[2], 0], new[] { Slot(1).Card1.ItemId, Slot(1).Card2.ItemId, Slot(1).Card3.ItemId });
        Assert.Equal(cards[0], Slot(2).Card1.ItemId);
        Assert.Equal(DeckValidationCode.Success, Store.ValidationResult.CurrentValue.Code);
        Pick(2, 0);
        Bus.Publish(new ApplyDeckEditAction());
        Assert.Equal((0, 0, 0), (Member(2), Slot(2).Card1.ItemId, Slot(2).Power));
    }

    [Fact]
    public void A_deck_without_a_leader_is_reported_as_invalid()
    {
        Pick(1, 0);
        Assert.Equal(new DeckValidationResult(DeckValidationCode.EmptyHeadSlot, "7501_1"), Store.ValidationResult.CurrentValue);
    }

    [Fact]
    public void The_strongest_couriers_that_the_stage_allows_are_recommended()
    {
        Bus.Publish(new RecommendDeckAction(1, []));
        Bus.Publish(new ApplyDeckEditAction());
        var powers = Store.Decks.CurrentValue.Where(slot => slot.DeckId == 1).Select(slot => Power(slot.Character.ItemId)).ToList();
        Assert.Equal(powers.OrderDescending(), powers);
        Assert.Equal(6, powers.Count);

        var color = CharacterMasterAPI.GetCharacterBattleEntity(_couriers[0])!.PieceColor;
        Bus.Publish(new RecommendDeckAction(1,
        [
            new() { LimitType = (int)StageLimitType.LimitPieceColor, Value = color },
            new() { LimitType = (int)StageLimitType.LimitCount, MinCount = 1 },
        ]));
        Bus.Publish(new ApplyDeckEditAction());
        Assert.Equal(color, CharacterMasterAPI.GetCharacterBattleEntity(Member(1))!.PieceColor);
        Assert.Equal(0, Member(2));

        var none = Hear(Store.NoRecommendation);
        var changes = Hear(Store.EditApplied);
        Bus.Publish(new RecommendDeckAction(1, [new() { LimitType = (int)StageLimitType.LimitRarity, Value = 99 }]));
        Bus.Publish(new ApplyDeckEditAction());
        Assert.Equal((1, 0), (none.Count, changes.Count));
    }

    static int[] Recommend(params IReadOnlyList<LimitDetailEntity> rules)
    {
        Bus.Publish(new RecommendDeckAction(1, rules));
        Bus.Publish(new ApplyDeckEditAction());
        return [.. Store.Decks.CurrentValue.Where(slot => slot.DeckId == 1 && slot.Character.ItemId > 0).Select(slot => slot.Character.ItemId)];
    }

    [Fact]
    public void The_recommended_team_meets_the_rules_of_every_stage()
    {
        foreach (var rules in StageLimitPatternAPI.GetPatternRows().Select(row => row.LimitPatternId).Distinct())
        {
            Recommend(StageLimitPatternAPI.GetLimitDetails(rules));
            DeckAPI.ApplyEdits(Store.Decks.CurrentValue);
            Assert.True(StageLimitPatternAPI.IsSatisfiedByCurrentDeck(rules), StageLimitPatternAPI.BuildDescription(rules, showAll: true));
        }
    }

    [Fact]
    public void A_recommended_team_includes_the_characters_that_the_stage_requires()
    {
        var strongest = Recommend();
        var weakest = _couriers.MinBy(Power);
        Assert.Equal([.. strongest[..5], weakest],
            Recommend(new LimitDetailEntity { LimitType = (int)StageLimitType.LimitUniqId, Value = weakest, MinCount = 1 }));

        // An awakened courier counts with the new number of stars.
        RecordStore.Instance.Change(CharacterAPI.Find(1), row => row.AwakeningStatus = 1);
        Assert.Equal([1], Recommend(new LimitDetailEntity { LimitType = (int)StageLimitType.LimitRarity, Value = 4 }));
    }

    [Fact]
    public void Each_deck_rank_is_rewarded_once_even_if_its_gifts_are_forgotten() => Play(async () =>
    {
        Bus.Publish(new RecommendDeckAction(1, []));
        Bus.Publish(new ApplyDeckEditAction());
        foreach (var id in _couriers) CharacterAPI.SetLevelAndExp(id, 40, 0);
        Store.Initialize(new(1, null, null, ""));
        Bus.Publish(new RecommendDeckAction(1, []));
        Bus.Publish(new ApplyDeckEditAction());
        var results = Hear(Store.RankUpResult);
        for (var time = 0; time < 2; time++)
        {
            await Bus.PublishAsync(new SaveDecksAction(true));
            RecordStore.Instance.ChangeList([.. GiftBoxAPI.GetAll()], gift => gift.RouteId = "");   // old gifts are forgotten
        }
        var ranks = DeckRankMasterAPI.GetDeckRankEntitiesBetween(1, (int)Store.CurrentDeckRank.CurrentValue.DeckRankType);
        Assert.NotEmpty(ranks);
        Assert.Equal([true, false], results.Select(result => result.IsRankUp));
        Assert.Equal(ranks.Count, results[0].Rewards.Count);
        Assert.Equal(ranks.Count, GiftBoxAPI.GetAll().Count);
        Assert.Equal(StatusAPI.GetHighestDeckPower(), results[0].After!.MaxValue);
    });

    [Fact]
    public void Candidates_for_a_raid_team_show_their_bonus_for_the_raid_even_during_another_event()
    {
        RaidDeckAPI.InitializeDecks();
        foreach (var bonus in EventBonusCalculator.BonusOf(EventBonusCalculator.Active.Kind, EventBonusCalculator.Active.Id)) CharacterAPI.AddNew(bonus.UniqId);
        var store = TeamDeckStore.Instance;
        store.Initialize(new(1, null, null, ""));
        store.Activate();
        IReadOnlyList<CharacterInventoryItemDto> candidates = [];
        store.CharacterCandidates.Subscribe(shown => candidates = shown.Items);
        Bus.Publish(new ShowCharacterCandidatesAction(0, 1));
        var (_, raid) = TeamDeckStore.Instance.Event;
        var earns = EventBonusCalculator.BonusOf(EventKind.Raid, raid).ToDictionary(bonus => bonus.UniqId, EventBonusCalculator.ToPercent);
        Assert.All(candidates, item => Assert.Equal(earns.GetValueOrDefault(item.Thumbnail.ItemId), item.Thumbnail.Growth!.ExtraCount));
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void Candidates_for_a_normal_stage_show_no_event_bonus(bool isForStage, bool hasBonus)
    {
        var (kind, run) = EventBonusCalculator.Active;
        CharacterAPI.AddNew(EventBonusCalculator.BonusOf(kind, run)[0].UniqId);
        Store.Initialize(new(1, [], isForStage ? new(1004, 0, 0, false) : null, ""));
        Store.Activate();
        IReadOnlyList<CharacterInventoryItemDto> candidates = [];
        Store.CharacterCandidates.Subscribe(shown => candidates = shown.Items);
        Bus.Publish(new ShowCharacterCandidatesAction(0, 1));
        Assert.Equal(hasBonus, candidates.Any(item => item.Thumbnail.Growth!.ExtraCount > 0));
    }

    [Fact]
    public void A_courier_who_is_picked_for_two_raid_teams_is_swapped_between_them()
    {
        RaidDeckAPI.InitializeDecks();
        var store = TeamDeckStore.Instance;
        store.Initialize(new(1, null, null, ""));
        store.Activate();
        DeckSlotDto Place(int deck) => store.Decks.CurrentValue.Single(slot => slot.DeckId == deck && slot.SlotNumber == 1);
        Bus.Publish(new SelectDeckSlotAction(Place(1), DeckSlotPart.Character));
        Bus.Publish(new PickDeckMemberAction(_couriers[0]));
        Bus.Publish(new SelectDeckSlotAction(Place(2), DeckSlotPart.Character));
        Bus.Publish(new PickDeckMemberAction(_couriers[1]));
        Bus.Publish(new PickDeckMemberAction(_couriers[0]));
        Bus.Publish(new ApplyDeckEditAction());
        Assert.Equal((_couriers[1], _couriers[0]), (Place(1).Character.ItemId, Place(2).Character.ItemId));
        Assert.False(store.EveryDeckHasCharacter());
        Bus.Publish(new SaveTeamDecksAction());
        Reload();
        Assert.Equal(_couriers[0], RaidDeckAPI.GetDeck(2)[0].CharacterSlot);
        // The third team is still empty.
        Assert.False(RaidDeckAPI.AllDecksHaveCharacter());
    }
}
