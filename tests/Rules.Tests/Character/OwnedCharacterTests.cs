/*
 * Checks owned couriers, their costumes and their decks against small master lists. The
 * constructor opens the store, sets the limit constants, defines two couriers and initializes the
 * status, which the coins and the number of the deck in use go through. A test adds the further
 * lists it needs, brings couriers in through CharacterAPI.AddOrLimitBreak where they must be
 * owned, and reads the effects back from the rows that the APIs return.
 */
namespace Ostra;

public sealed class OwnedCharacterTests : RulesTest
{
    /// <summary>
    /// Pair is one courier row for two characters, CharacterId 1 and CharacterId1 2, and shares
    /// character 1 with Fox. Its rarity is 3 in CharacterList but 2 in PlayableCharacterList; the
    /// deck checks below depend on the 2.
    /// </summary>
    const int Fox = 10, Pair = 20;

    public OwnedCharacterTests()
    {
        OpenStore();
        // Copies raise the limit break count up to 2, while SetLimitBreakCount may go up to 4.
        Constants(("character_limit_break_max_count", 2), ("limit_break_count_limit", 4), ("skill_level_limit", 10));
        Master.Outgame.CharacterList =
        [
            new() { UniqId = Fox, CharacterId = 1, SkinId = 5, Rarity = 3, AvailableAwakeningStatus = 1 },
            new() { UniqId = Pair, CharacterId = 1, CharacterId1 = 2, SkinId = 6, Rarity = 3 },
        ];
        Master.Outgame.PlayableCharacterList = [new() { UniqId = Fox, Rarity = 3, PieceColor = 1 }, new() { UniqId = Pair, Rarity = 2, PieceColor = 2 }];
        StatusAPI.InitializeStatus();
    }

    [Fact]
    public void Copies_of_a_courier_break_limits_and_then_become_coins()
    {
        // The first copy unlocks, the next two use up both limit breaks and the fourth is turned
        // into coins. 99 has no master row, so it fails. Select makes the calls in array order,
        // and each result for Fox depends on the calls before it.
        Assert.Equal([AddResult.Unlock, AddResult.LimitBreak, AddResult.LimitBreak, AddResult.OstraCoin, AddResult.Failed],
            new[] { Fox, Fox, Fox, Fox, 99 }.Select(CharacterAPI.AddOrLimitBreak));
        Reload();
        // The copy that became coins still counts as possessed, hence 4 copies beside 2 limit
        // breaks.
        Assert.Equal((4, 2), (CharacterAPI.Find(Fox)!.PossessionCount, CharacterAPI.Find(Fox)!.LimitBreakCount));
        Assert.Equal(1, CharacterAPI.Count());
    }

    [Fact]
    public void A_pair_counts_for_the_missions_of_both_couriers()
    {
        PlayerMissionDailyRecord Mission(int id, string key) => new() { Id = id, MissionDetailId = id, MissionKey = key, ProgressMax = 9 };
        Store.SaveList<PlayerMissionDailyRecord>(
        [
            Mission(1, "character.0.0.0.0"), Mission(2, "character.0.1.0.0"), Mission(3, "character.3.2.0.0"), Mission(4, "character.0.3.0.0"),
            Mission(5, "character_llimit_break.0.0.1.0"), Mission(6, "character_llimit_break.2.0.0.0"), Mission(7, "character_uniq.0.0.6.0"),
        ]);
        CharacterAPI.AddOrLimitBreak(Pair);
        CharacterAPI.AddOrLimitBreak(Pair);
        // The first call unlocks Pair and the second breaks its limit. Missions for character 1
        // and for character 2 advance on both calls, the one for character 3 stays at 0, and the
        // limit break missions advance once. ProgressMax 9 is high enough not to cut any result.
        Assert.Equal([2, 2, 2, 0, 1, 1, 1], Player.PlayerMissionDailyList.Select(row => row.Progress));
    }

    /// <summary>Otherwise, players who have raised everything could never complete a day's missions.</summary>
    [Theory]
    [InlineData(0, 1, 0, 0)]
    [InlineData(1, 1, 0, 0)]
    [InlineData(48, 9, 3, 0)]
    [InlineData(50, 10, 5, 1)]
    public void Daily_missions_count_levels_beyond_the_cap_as_done(int level, int skillLevel, int levelsDone, int skillDone)
    {
        // Levels that can still be raised are subtracted from the goal: at 48 of 50 two are left,
        // so 5 - 2 = 3 count as done. At level 1 the 49 open levels exceed the goal, and progress
        // stays at 0 instead of going negative.
        Master.Outgame.CharacterLevelList = [new() { Rarity = 3, LevelLimitDefault = 50 }];
        Master.Mission.MissionTemplateList =
            [new() { MissionTemplateId = 1, Key = "character_level" }, new() { MissionTemplateId = 2, Key = "character_skill_level" }];
        // Level 0 means that no courier is owned, which must not be mistaken for having nothing
        // left to raise.
        if (level > 0)
        {
            CharacterAPI.AddOrLimitBreak(Fox);
            CharacterAPI.SetLevelAndExp(Fox, level, 0);
            CharacterAPI.SetSkillLevel(Fox, skillLevel);
        }
        // The missions are added after the levels are set, so progress comes from the state of the
        // courier, not from raising it. With a goal of 1, skill level 9 of 10 gives 0 and level 10
        // gives 1.
        PlayerMissionAPI.AddDailyMissions(
        [
            new DailyMissionPatternEntity { PatternId = 1, MissionTemplateId = 1 },
            new DailyMissionPatternEntity { PatternId = 1, MissionTemplateId = 2 },
        ],
        [
            new DailyMissionDetailEntity { DailyMissionDetailId = 1, PatternId = 1, MissionTemplateId = 1, ClearCount = 5 },
            new DailyMissionDetailEntity { DailyMissionDetailId = 2, PatternId = 1, MissionTemplateId = 2, ClearCount = 1 },
        ]);
        Assert.Equal([levelsDone, skillDone], PlayerMissionAPI.GetDailyMissions().Select(row => row.Progress));
    }

    [Fact]
    public void An_awakening_must_be_open_earned_and_paid()
    {
        const string from = "2026-1-1 0:00:00", until = "2027-1-1 0:00:00";
        Master.Outgame.AwakeningCharacterList = [new() { UniqId = Fox, Rarity = 4, StartDate = from, EndDate = until }];
        Master.Outgame.AwakeningPersonalConditionList = [new() { UniqId = Fox, Rarity = 4, CharacterLevel = 50, LimitBreakNum = 1 }];
        Master.Outgame.AwakeningConditionList =
        [
            new() { Rarity = 4, ItemType = (int)ItemType.OstraCoin, Amount = 100 },
            new() { Rarity = 4, ItemType = (int)ItemType.CharacterAwakeningStar, Amount = 2 },
        ];
        Master.Outgame.AwakeningCharacterEmblemList = [new() { UniqId = Fox, EmblemId = 7, StartDate = from, EndDate = until }];
        CharacterAPI.AddOrLimitBreak(Fox);

        // The steps build on each other, and the courier must not qualify until the last one is
        // done. A new requirement for awakening needs its own step here, or the check after the
        // loop fails.
        Action[] steps =
        [
            () => CharacterAPI.SetLevelAndExp(Fox, 50, 0), () => CharacterAPI.SetLimitBreakCount(Fox, 9),
            () => StatusAPI.AddOstraCoin(100), () => EmblemAPI.Add(7),
            () => ItemInventoryAPI.SetItem("CharacterAwakeningStar", new(ItemType.CharacterAwakeningStar, 2)),
        ];
        foreach (var step in steps)
        {
            Assert.False(CharacterAPI.AnyCanAwaken());
            step();
        }
        Assert.True(CharacterAPI.AnyCanAwaken());
        // 9 was asked for, but the count is held at limit_break_count_limit.
        Assert.Equal(4, CharacterAPI.Find(Fox)!.LimitBreakCount);

        Assert.False(CharacterAPI.SetVoice(Fox, SettingVoiceType.Rarity4Awakening, 3));
        // Setting the lower status 1 after 2 must not take the awakening voice away again.
        CharacterAPI.SetAwakeningStatus(Fox, 2);
        CharacterAPI.SetAwakeningStatus(Fox, 1);
        Assert.True(CharacterAPI.SetVoice(Fox, SettingVoiceType.Rarity4Awakening, 3));
        Assert.False(CharacterAPI.SetVoice(Fox, SettingVoiceType.Default, 3));
        Assert.Equal((1, 0), (CharacterAPI.Find(Fox)!.SettingVoiceType, CharacterAPI.Find(Fox)!.SettingSkillVoiceNumber));
        Assert.False(CharacterAPI.AnyCanAwaken());
    }

    [Fact]
    public void A_courier_wears_one_costume()
    {
        Master.Outgame.AnotherCostumeList =
        [
            new() { AnotherCostumeUniqId = 71, CharacterUniqId = Fox, AnotherCostumeSkinId = 1 },
            new() { AnotherCostumeUniqId = 72, CharacterUniqId = Fox, AnotherCostumeSkinId = 2 },
        ];
        Assert.Equal((SlotState.None, SlotState.Lock), (AnotherCostumeAPI.GetState(Pair), AnotherCostumeAPI.GetState(Fox)));
        // Unlike a second copy of a courier, a costume that is already owned fails, just like the
        // unknown 99. Fox itself is not owned here, so costumes do not depend on that.
        Assert.Equal([AddResult.Unlock, AddResult.Unlock, AddResult.Failed, AddResult.Failed],
            new[] { 71, 72, 71, 99 }.Select(id => AnotherCostumeAPI.Acquire(id, RewardRoute.VoicePackReward)));
        // The last argument is matched with AnotherCostumeSkinId. Putting on 2 takes off 1, and 3,
        // which no costume has, leaves 72 on.
        AnotherCostumeAPI.SetEquipped(Fox, SettingCostumeType.Default, 1);
        AnotherCostumeAPI.SetEquipped(Fox, SettingCostumeType.Default, 2);
        AnotherCostumeAPI.SetEquipped(Fox, SettingCostumeType.Default, 3);
        Assert.Equal([72], AnotherCostumeAPI.GetAll().Where(row => row.IsEquip).Select(row => row.AnotherCostumeUniqId));
        AnotherCostumeAPI.SetEquipped(Fox, SettingCostumeType.Rarity4Awakening, 0);
        Assert.Equal(SlotState.UnLock, AnotherCostumeAPI.GetState(Fox));
    }

    [Fact]
    public void Conditions_on_a_deck_are_checked_against_its_members()
    {
        CharacterAPI.AddOrLimitBreak(Fox);
        CharacterAPI.AddOrLimitBreak(Pair);
        DeckAPI.Initialize();
        Assert.Equal((60, 1, 6), (DeckAPI.GetAll().Count, DeckAPI.GetCurrentLeader()!.ChracterSlot, DeckAPI.GetCurrentDeck().Count));
        DeckAPI.ApplyEdits(
        [
            new()
            {
                DeckId = 1, SlotNumber = 1, Character = new() { ItemId = Fox }, Card1 = new() { ItemId = 4 }, Card2 = new() { ItemId = 5 },
                Card3 = new() { ItemId = 6 }, Card1Unlocked = true, Card3Unlocked = true,
            },
            new() { DeckId = 1, SlotNumber = 3, Character = new() { ItemId = Pair } }, new() { DeckId = 99, SlotNumber = 1 },
        ]);
        Reload();
        var leader = DeckAPI.GetCurrentLeader()!;
        Assert.Equal((4, 5, 6), (leader.CardSlot1, leader.CardSlot2, leader.CardSlot3));
        // Card 2 is stored although its slot is not unlocked; the two are kept independently.
        Assert.Equal((true, false, true), (leader.UnlockCardSlot1, leader.UnlockCardSlot2, leader.UnlockCardSlot3));
        // The second argument is the number of members that must match, and 0 demands all of them.
        // One member of color 1 is enough for (1, 1), but Pair has color 2 and breaks (1, 0). Both
        // couriers contain character 1, while character 2 is in Pair alone.
        Assert.Equal((true, false), (DeckAPI.HasPieceColor((PieceColor)1, 1), DeckAPI.HasPieceColor((PieceColor)1, 0)));
        Assert.Equal((true, false), (DeckAPI.HasCharacter(1, 0), DeckAPI.HasCharacter(2, 0)));
        Assert.Equal((true, false), (DeckAPI.HasRarityAtMost(3, 0), DeckAPI.HasRarity(3, 2)));
        Assert.Equal((true, false), (DeckAPI.IsMemberCount(2), DeckAPI.IsMemberCountAtMost(1)));

        // An edit without a character empties the slot, so deck 2 has no members. A demand on all
        // members then holds trivially, while a demand for one fails.
        StatusAPI.SetUseDeckId(2);
        DeckAPI.ApplyEdits([new() { DeckId = 2, SlotNumber = 1 }]);
        Assert.Equal((true, false, true), (DeckAPI.HasRarity(3, 0), DeckAPI.HasRarity(3, 1), DeckAPI.IsMemberCountAtMost(0)));
    }
}
