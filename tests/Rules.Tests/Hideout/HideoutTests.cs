/*
 * Tests what a player owns in the hideout: furniture, backgrounds, locations, courier actions and
 * offers of voice packs. Each test starts with a new record store, calls the API and then reads
 * the player's rows. Several calls are made twice on purpose, since setting up, granting and
 * marking must not add rows when they are repeated.
 */
namespace Ostra;

public sealed class HideoutTests : RulesTest
{
    public HideoutTests() => RecordStore.Instance.Setup(new GameDatabaseContext());

    [Fact]
    public void Pieces_of_the_same_furniture_are_counted_in_one_row()
    {
        // Furniture 5 appears twice in one call and 6 again in a later one. Both ways must add to
        // the existing row: 1 + 3 = 4 and 2 + 1 = 3.
        HideoutAPI.GrantFurnitureMany([(5, 1), (6, 2), (5, 3)]);
        HideoutAPI.GrantFurniture(6, 1);
        Assert.Equal([(1, 5, 4), (2, 6, 3)], Player.PlayerHideoutOwnedFurnitureList.Select(row => (row.Id, row.ResourceId, row.Amount)));
    }

    [Fact]
    public void A_new_hideout_has_a_background_in_every_location_and_one_open_location()
    {
        HideoutAPI.InitializeHideout();
        // The second call must change nothing, or the single background and the 15 locations below
        // would be doubled.
        HideoutAPI.InitializeHideout();
        Assert.Equal(1, Assert.Single(Player.PlayerHideoutOwnedBackgroundList).ResourceId);
        Assert.All(Enumerable.Range(1, 15), place =>
        {
            var wall = Player.GetPlayerHideoutLayoutedBackgroundInLocation(place)!;
            // One owned background serves all 15 locations, and the division id tells the copies
            // apart.
            Assert.Equal((1, place), (wall.ResourceId, wall.DivisionId));
        });
        Assert.Equal([1], Player.PlayerHideoutLocationList.Where(place => place.IsReleased).Select(place => place.LocationId));
        Assert.Equal(15, Player.PlayerHideoutLocationList.Count);
    }

    [Fact]
    public void Actions_without_a_condition_are_released_at_once()
    {
        Master.Hideout.ActionNameList = [new() { ActionId = 1, ActionName = "sweep" }, new() { ActionId = 2, ActionName = "sing" }];
        // Action 1 names no condition and is released at once; action 2 waits for condition 4. Its
        // type "?" is unknown and has to become Non instead of failing.
        Master.Hideout.CharacterActionSetList =
        [
            new() { ActionSetId = 3, ActionId = 1, ActionType = "OnGround", ActionTargetSetId = 9 },
            new() { ActionSetId = 3, ActionId = 2, ActionType = "?", ActionReleaseConditionId = 4 },
        ];
        Master.Hideout.ActionReleaseConditionList = [new() { ActionReleaseConditionId = 4, ReleaseLevel = 30, ReleaseConditionsText = "level 30" }];
        Master.Hideout.ActionTargetSetList = [new() { ActionTargetSetId = 9, ActionTargetCharacterId = 7 }];
        // Courier 7 gets its actions through this row: it points to set 3, which holds both
        // actions.
        Master.Hideout.LayoutableCharacterList = [new() { CharacterUniqId = 7, ActionSetId = 3 }];
        HideoutAPI.GrantMissingActions();
        HideoutAPI.GrantMissingActions();
        var actions = HideoutAPI.GetCharacterActions(7);
        // The second grant added no copies. An action without a condition reports a release level
        // of 0.
        Assert.Equal([(1, true, HideoutActionType.OnGround, 0), (2, false, HideoutActionType.Non, 30)],
            actions.Select(action => (action.ActionId, action.IsReleased, action.CharacterActionType, action.Condition.ReleaseLevel)));
    }

    [Fact]
    public void A_voice_pack_is_offered_once_to_players_who_have_its_courier()
    {
        Master.Outgame.ShopPackList =
        [
            new() { ShopPackId = 1, SaleConditionType = 8, SaleConditionParameter = 10, StartDate = "2026-6-15 11:00:00", EndDate = "2026-7-1 0:00:00" },
        ];
        Player.PlayerCharacterInventoryList = [new() { UniqId = 10 }];
        // The clock stands at the very start of the sale, where the pack is not offered yet. One
        // second later it is, as pack 1 for courier 10.
        Assert.Empty(VoicePackAppeal.AppealablePacks(TimeUtility.Now));
        Assert.Equal([new(1, 10)], VoicePackAppeal.AppealablePacks(TimeUtility.Now.AddSeconds(1)));
        Player.PlayerShopPackList = [new() { ShopPackId = 1, BuyCount = 1 }];
        Assert.Empty(VoicePackAppeal.AppealablePacks(TimeUtility.Now.AddSeconds(1)));
        // The purchase is taken back, so that only the mark can be what hides the pack from here
        // on.
        Player.PlayerShopPackList = [];
        VoicePackAppeal.MarkAppealed(1);
        VoicePackAppeal.MarkAppealed(1);
        Assert.Empty(VoicePackAppeal.AppealablePacks(TimeUtility.Now.AddSeconds(1)));
        // Marking the same pack twice leaves one row.
        Assert.Single(Player.PlayerHideoutPackAppealStatusList);
    }
}
