/*
 * Checks the helpers of the idle event: reading chapter IDs, drawing riders and their presents,
 * judging stage conditions and working out bike speeds. Each test supplies its own master lists,
 * and the shared Dice is seeded where chance is involved.
 */
namespace Ostra.Events;

public sealed class IdleCourseTests : RulesTest
{
    [Theory]
    [InlineData(999_999, IdleContentKind.Normal, 99_999)]
    [InlineData(30, IdleContentKind.Normal, 3)]
    [InlineData(1_000_030, IdleContentKind.Limited, 3)]
    [InlineData(1_000_009, IdleContentKind.Limited, 0)]
    public void Chapter_ids_contain_the_course_and_the_number_of_the_chapter(int id, IdleContentKind kind, int chapter)
    {
        Assert.Equal(kind, IdleCourseUtility.GetCourseType(id));
        // The limited course starts at 1,000,000, and the last digit is not part of the chapter
        // number: 1,000,030 gives 30 / 10 = 3 and 1,000,009 gives 0.
        Assert.Equal(chapter, IdleCourseUtility.GetChapterNumberInCourse(id, kind));
    }

    [Fact]
    public void Riders_are_drawn_by_weight_and_may_bring_a_present()
    {
        Dice.Shared.Seed(3);
        Master.Idle.IdleSubCharacterLotteryList =
        [
            new() { BikeCharacterId = 1, Weight = 100 }, new() { BikeCharacterId = 2, Weight = 3, ItemPoolSetId = 9 },
            new() { BikeCharacterId = 3, Weight = 1 },
        ];
        Master.Idle.IdleSubCharacterPresentItemPoolList =
            [new() { ItemPoolSetId = 9, ItemId = (int)ItemType.Gasoline, Amount = 2, Weight = 1, OptionId = "", ValidateId = 4 }];
        var draws = Enumerable.Range(0, 8000).CountBy(_ => IdleCourseUtility.DrawSubCharacter([1])!.BikeCharacterId).ToDictionary();
        // With rider 1 excluded, rider 2 has 3 of the remaining weight of 4, about 6,000 of 8,000
        // draws. If the excluded weight of 100 still counted, it would be about 230.
        Assert.InRange(draws[2], 5800, 6200);
        Assert.Null(IdleCourseUtility.DrawSubCharacter([1, 2, 3]));

        var present = IdleCourseUtility.DrawPresentReward(Master.Idle.IdleSubCharacterLotteryList[1])!;
        Assert.Equal((new(ItemType.Gasoline, 2), 4), (present.Item, present.ServerValidateId));
        // The first rider has no item pool, so there is no present to draw.
        Assert.Null(IdleCourseUtility.DrawPresentReward(Master.Idle.IdleSubCharacterLotteryList[0]));
    }

    [Theory]
    [InlineData(StageConditionType.OverStageLevel, 5, true)]
    [InlineData(StageConditionType.OverStageLevel, 6, false)]
    [InlineData(StageConditionType.OnlyPieceColorDeck, 4, false)]
    [InlineData(StageConditionType.CharaUniqId, 11, true)]
    [InlineData(StageConditionType.CharaId, 77, true)]
    [InlineData(StageConditionType.OnlyRarityDeck, 3, false)]
    [InlineData(StageConditionType.UnderRarityRangeDeck, 3, true)]
    [InlineData(StageConditionType.UnderMoveCount, 3, false)]
    public void Stage_conditions_are_checked_against_the_current_deck(StageConditionType type, int value, bool met)
    {
        Master.Ingame.StageClearConditionList = [new() { ConditionId = 1, ClearConditionType = (int)type, ConditionValue = value }];
        Master.Outgame.CharacterList =
            [new() { UniqId = 10, CharacterId = 1, Rarity = 2 }, new() { UniqId = 11, CharacterId = 2, CharacterId1 = 77, Rarity = 3 }];
        Master.Outgame.PlayableCharacterList = [new() { UniqId = 10, PieceColor = 4 }, new() { UniqId = 11, PieceColor = 5 }];
        Player.PlayerStatus = new() { UseDeckId = 2 };
        // Courier 99 is in a deck that is not in use, and the empty slot in deck 2 must not count
        // as a member.
        Player.PlayerDeckList =
        [
            new() { DeckId = 1, ChracterSlot = 99 },
            new() { DeckId = 2, ChracterSlot = 10 }, new() { DeckId = 2, ChracterSlot = 11 }, new() { DeckId = 2 },
        ];
        // The stage level is 5, and a condition of 5 is already met. The deck mixes colors 4 and 5
        // and rarities 2 and 3, so the conditions that allow one color or rarity fail. 77 is found
        // through CharacterId1.
        Assert.Equal(met, IdleCourseUtility.IsStageConditionMet(new IdleStageNormalEntity { ConditionId = 1 }, StageType.Idle, 5));
        // The same condition is not met for a normal stage, whatever its type.
        Assert.False(IdleCourseUtility.IsStageConditionMet(new IdleStageNormalEntity { ConditionId = 1 }, StageType.Normal, 5));
    }

    [Fact]
    public void Bike_speeds_come_from_the_constants_and_the_last_one_is_zero()
    {
        Master.Idle.IdleParameterList =
        [
            new() { Keyword = "base_speed_1", Number = 10 }, new() { Keyword = "speed_up_rate_1", Number = 1.5 },
            new() { Keyword = "speed_acceleration_time", Number = 2 },
        ];
        var speeds = IdleSpeedLevelDto.All();
        // The boosted speed is 10 × 1.5 = 15, and reaching it in 2 seconds takes (15 - 10) / 2 =
        // 2.5. Levels without constants do not cause an error.
        Assert.Equal((5, 15f, 2.5f), (speeds.Count, speeds[1].BoostedSpeed, speeds[1].Acceleration));
        // Stop serves as the index into the list, so the order of the speeds must follow the
        // values of IdleBikeSpeed.
        Assert.Equal(new(0, 0, 0, 0, 0, 0, 1), speeds[(int)IdleBikeSpeed.Stop]);
    }
}
