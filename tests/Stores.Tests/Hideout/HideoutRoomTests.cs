namespace Ostra.Tests.Hideout;

public sealed class HideoutRoomTests : HideoutTest
{
    static readonly Dictionary<string, CellIndex> Sizes = File.ReadLines(Path.Combine(Packer.Checkout.Content, "look/hideout/furniture.tsv")).Skip(1)
        .Select(line => line.Split('\t')).ToDictionary(cells => cells[1], cells => new CellIndex(int.Parse(cells[2]), int.Parse(cells[3])));

    /// <summary>Puts the element into the first visible place where it fits, searching from the front left.</summary>
    static void PutAnywhere(Element element, CellIndex size)
    {
        for (var y = 0; y <= GridCoordinates.YSize - size.Y; y++)
            for (var x = 0; x < GridCoordinates.XSize; x++)
            {
                element.AnchorIndex = (x, y);
                if (GridCoordinates.KeepInView((x, y), size) != element.AnchorIndex || !Fits(element)) continue;
                Put(element);
                return;
            }
        Assert.Fail($"no place for {element.LayoutId}");
    }

    static void Furnish()
    {
        foreach (var owned in Store.OwnedElements[HideoutResourceCategory.Furniture])
            for (var size = Sizes[HideoutAPI.GetFurnitureName($"{owned.OwnedResource.ResourceId}")]; owned.RemainingCount > 0;)
                PutAnywhere(Furniture(owned.OwnedResource.ResourceId, size, default), size);
    }

    static string[] Stored() =>
        [.. Player.GetPlayerHideoutLayoutedFurnitureInLocationList(1)!.Select(row => $"{row.LayoutId} {row.AnchorIndexX} {row.AnchorIndexY}")];

    [Fact]
    public void The_furniture_of_a_new_player_can_be_placed_and_is_there_after_a_restart()
    {
        Open();
        Furnish();
        Put(Courier(1, (20, 10)));
        Assert.True(Store.HasChanges.CurrentValue);
        Loop.Run(Hideout.SaveLayoutAsync(default));
        var stored = Stored();
        Assert.Equal((9, false), (stored.Length, Store.HasChanges.CurrentValue));

        Restart();
        Open();
        var layout = Store.LoadedLayout.CurrentValue!;
        Assert.Equal(stored, layout.Furnitures.Select(element => element.Furniture!)
            .Select(furniture => $"{furniture.LayoutId} {furniture.AnchorIndex.X} {furniture.AnchorIndex.Y}"));
        var tamsin = layout.Characters.Single().Character!;
        Assert.Equal(("1_1", "", new CellIndex(20, 10), "OnGround", 1),
            (tamsin.LayoutId, tamsin.ParentLayoutId, tamsin.AnchorIndex, Store.GetCharacterPoseState(1).Pose, layout.Background.ResourceId));
    }

    [Fact]
    public void One_room_has_space_for_all_furniture_of_the_game()
    {
        foreach (var row in DataContainers.Instance.Hideout.LayoutableFurnitureList!) HideoutAPI.GrantFurniture(row.FurnitureUniqId, row.LayoutLimitCount);
        Open();
        Furnish();
        Loop.Run(Hideout.SaveLayoutAsync(default));
        Assert.Equal(DataContainers.Instance.Hideout.LayoutableFurnitureList!.Sum(row => row.LayoutLimitCount), Stored().Length);
    }

    [Fact]
    public void An_element_can_only_be_placed_on_free_cells_that_take_its_kind()
    {
        Hire(2);
        Open();
        var sofa = Put(Furniture(1, (4, 2), (10, 10)));
        var seat = new CellGroup(sofa.LayoutId + "_1", (4, 2), (3, 0), (3, 1));
        Hideout.AddCellGroups([seat]);

        (ILayoutElementView Element, PlacementFailure Failure, int Valid, int Invalid)[] cases =
        [
            (sofa, PlacementFailure.Non, 8, 0),   // its own cells don't stand in its way
            (Furniture(18, (2, 2), (13, 11)), PlacementFailure.ContainsCannotLayoutCell, 3, 1),
            (Furniture(18, (2, 2), (39, 0)), PlacementFailure.ContainsCannotLayoutCell, 2, 2),
            (Furniture(18, (2, 2), (-2, 0)), PlacementFailure.ContainsCannotLayoutCell, 0, 4),
            (new Element(LayoutElementCategory.Furniture, 21, "2_21_x", (1, 1)) { OnGroupId = seat.Id }, PlacementFailure.FurnitureOnInnerCell, 0, 1),
            (Courier(1, (0, 0), seat.Id), PlacementFailure.Non, 4, 0),
            (Courier(1, (2, 0), seat.Id), PlacementFailure.ContainsCannotLayoutCell, 2, 2),   // half of it beside the seat
            (Courier(1, (0, 0), "2_9_x_1"), PlacementFailure.InvalidCellGroup, 0, 4),
        ];
        foreach (var (element, failure, valid, invalid) in cases)
        {
            Assert.Equal(failure == PlacementFailure.Non, Fits(element));
            var check = Store.CheckedPlacement.CurrentValue;
            Assert.Equal((failure, valid, invalid), (check.Failure, check.ValidCells?.Cells.Count ?? 0, check.InvalidCells?.Cells.Count ?? 0));
        }

        Put(Courier(1, (0, 0), seat.Id));
        Assert.False(Fits(Courier(2, (1, 0), seat.Id)));
        Hideout.RemoveElement(sofa);
        Assert.True(Fits(Furniture(18, (2, 2), (13, 11))));
        Loop.Run(Hideout.SaveLayoutAsync(default));
        Assert.Equal(seat.Id, Player.GetPlayerHideoutLayoutedCharacterInLocationList(1)!.Single().ParentLayoutId);
    }

    [Fact]
    public void Everything_but_another_rug_can_stand_on_a_rug_which_can_be_put_back_below()
    {
        Hire(2);
        Open();
        Element Rug(string name) => new(LayoutElementCategory.Furniture, 28, name, (4, 4)) { IsFlat = true, AnchorIndex = (10, 10) };
        var rug = Put(Rug("rug"));
        Assert.False(Fits(Rug("another")));
        Put(Courier(2, (11, 11)));
        Assert.False(Fits(Furniture(3, (2, 2), (12, 12))));
        Hideout.RemoveElement(rug);
        Assert.True(Fits(rug));
        Put(rug);
        Assert.False(Fits(Furniture(3, (2, 2), (12, 12))));
        Assert.True(Fits(Furniture(3, (1, 2), (13, 12))));
    }

    [Fact]
    public void No_more_can_be_placed_than_the_player_owns_or_the_room_takes()
    {
        HideoutAPI.GrantFurniture(3, 3);   // one in a room
        HideoutAPI.GrantFurniture(4, 3);   // two
        Hire([.. Enumerable.Range(1, 11)]);
        Open();
        var hammock = Store.OwnedElements[HideoutResourceCategory.Furniture].Single(owned => owned.OwnedResource.ResourceId == 4);
        var left = Hear(Store.OwnedCountChanged);

        var first = Furniture(4, (4, 2), (0, 0));
        Hideout.StageElement(first);
        Assert.Equal((1, 1), (hammock.RemainingCount, left.Count));
        Put(first);
        Assert.Equal((StagingRejectReason.None, 1), (Check(hammock), hammock.RemainingCount));
        var second = Put(Furniture(4, (4, 2), (0, 4)));
        Assert.Equal(StagingRejectReason.OverOwnedCount, Check(hammock));
        Hideout.RemoveElement(second);
        Assert.Equal(StagingRejectReason.None, Check(hammock));

        var couriers = Store.OwnedElements[HideoutResourceCategory.Character];
        for (var id = 1; id <= 10; id++)
        {
            Assert.Equal(StagingRejectReason.None, Check(couriers[id - 1]));
            Put(Courier(id, (id * 2, 20)));
        }
        Assert.Equal((StagingRejectReason.LimitOverLayoutCount, StagingRejectReason.OverOwnedCount), (Check(couriers[10]), Check(couriers[0])));

        static StagingRejectReason Check(OwnedLayoutElement owned)
        {
            Hideout.CheckStaging(owned);
            return Store.LastStagingCheck.CurrentValue!.Reason;
        }
    }

    [Fact]
    public void One_background_is_in_use_and_only_owned_ones_can_be_chosen()
    {
        HideoutAPI.GrantBackground(3);
        Open();
        Hideout.ChangeBackground(3);
        Hideout.ChangeBackground(2);   // not the player's
        Loop.Run(Hideout.SaveLayoutAsync(default));
        Open();
        Assert.Equal(3, Store.LoadedLayout.CurrentValue!.Background.ResourceId);
        Assert.Equal([(1, 1), (3, 0)],
            Store.OwnedElements[HideoutResourceCategory.Background].Select(owned => (owned.OwnedResource.ResourceId, owned.RemainingCount)));
    }

    [Fact]
    public void Couriers_play_a_scene_when_the_last_one_is_in_place_and_it_ends_when_one_leaves()
    {
        Hire(2, 3);
        Open();
        var began = Hear(Store.TriggeredActions);
        var ended = Hear(Store.DissolvedSetTriggers);
        var tamsin = Courier(1, (10, 10));
        tamsin.Conditionals = [tamsin.Scene("council", (2, (2, 0))), tamsin.Scene("party", (2, (2, 0)), (3, (0, 2)))];
        var oskar = Courier(2, (13, 10));
        var pip = Courier(3, (10, 12));

        Put(tamsin);
        Put(oskar);   // one cell too far
        Assert.Empty(Scenes());
        Hideout.RemoveElement(oskar);
        oskar.AnchorIndex = (12, 10);
        Put(oskar);
        Assert.Equal(["council"], Scenes());
        Put(pip);   // more people, better party
        Assert.Equal(["council", "party"], Scenes());
        Assert.Equal(3, Store.GetSetTriggers().Count);
        Assert.Equal([tamsin, oskar, pip], Store.GetSetTriggers()[0].Participants);
        Assert.Equal(["council", "council"], ended.Select(scene => scene.Name));

        Hideout.RemoveElement(oskar);
        Assert.Equal(["party", "party", "party"], ended.Skip(2).Select(scene => scene.Name));
        Assert.Empty(Store.GetSetTriggers());

        string[] Scenes() => [.. began.Select(action => action.Trigger).OfType<SetActionTrigger>().Select(scene => scene.Name)];
    }

    [Fact]
    public void A_courier_on_a_seat_gets_the_actions_of_that_seat()
    {
        Hire(2);
        Open();
        var sofa = Furniture(1, (4, 2), (10, 10));
        var seat = new CellGroup(sofa.LayoutId + "_1", (4, 2));
        sofa.Conditionals = [new FurnitureCellActionTrigger(seat, null), new OnFurnitureActionTrigger(seat, "1_1", "Sleep")];
        Hideout.AddCellGroups([seat]);
        Put(sofa);
        Put(Courier(1, (0, 0), seat.Id));
        Put(Courier(2, (2, 0), seat.Id));

        Assert.Equal([typeof(AlwaysActionTrigger), typeof(FurnitureCellActionTrigger), typeof(OnFurnitureActionTrigger)], Kinds("1_1"));
        Assert.Equal([typeof(AlwaysActionTrigger), typeof(FurnitureCellActionTrigger)], Kinds("1_2"));
        Hideout.FocusElement(Courier(1, default));
        var focused = Store.FocusedTriggers.CurrentValue!;
        Assert.Equal((1, 1, 1, 0), (focused.OnFurniture.Count, focused.OnGround.Count, focused.Always.Count, focused.Sets.Count));

        static Type[] Kinds(string layoutId) => [.. Store.GetTriggersOf(layoutId).Select(trigger => trigger.GetType())];
    }

    [Fact]
    public void A_hideout_action_is_released_once_all_its_couriers_have_the_level_and_is_new_once()
    {
        Hire(2);
        Open();
        Assert.False(Council().IsReleased);
        CharacterAPI.SetLevelAndExp(1, 10, 0);
        Assert.False(IsReleasedOnPageOf(1));
        CharacterAPI.SetLevelAndExp(2, 10, 0);
        Open();
        Assert.True(Council().IsReleased && IsReleasedOnPageOf(1));
        Assert.True(HideoutRewardStore.Instance.UnlockedActions.CurrentValue.Single(move => move.ActionId == 2).IsReleased);   // in the book

        var tamsin = Put(Courier(1, (10, 10)));
        tamsin.Action = Council();
        Loop.Run(Hideout.SaveLayoutAsync(default));
        Assert.Equal([2], Store.NewActions.Select(action => action.ActionId));
        Loop.Run(Hideout.SaveLayoutAsync(default));
        Assert.Empty(Store.NewActions);
        Assert.True(Player.PlayerHideoutOwnedActionList.Single(row => row.ActionId == 2).IsKnownAction);
        // Visitors see it as well, even if the room is published while the hideout isn't open.
        Assert.Contains(HideoutLocationService.LoadPublishedLayout().Characters.Single().Owned.ReleasedActions, move => move.ActionId == 2);

        static HideoutAction Council() => HideoutServices.LocationData.Actions[2];

        static bool IsReleasedOnPageOf(int courier)
        {
            IReadOnlyList<HideoutAction> moves = [];
            CharacterDetailStore.Instance.Initialize("", courier);
            using var page = CharacterDetailStore.Instance.OnShowHideoutActions.Subscribe(shown => moves = shown);
            EventBus.Instance.Publish(new ShowHideoutActionsAction());
            return moves.Single(move => move.ActionId == 2).IsReleased;
        }
    }

    [Fact]
    public void Couriers_who_are_not_in_the_game_yet_are_missing_in_the_hideout_with_their_actions()
    {
        Hire(2, 4);
        HideoutAPI.GrantAnotherCostume(401);
        Player.PlayerAnotherCostumeList.Add(new() { AnotherCostumeUniqId = 401 });
        Open();
        var data = HideoutServices.LocationData;
        Assert.Equal([1, 2, 4], data.OwnedCharacters.Keys);
        Assert.Equal([401], data.OwnedAnotherCostumes.Keys);
        Assert.Contains(2, data.Actions.Keys);

        foreach (var id in new[] { 2, 4 }) CharacterMasterAPI.GetCharacterEntity(id)!.StartDate = "2030-1-1 0:00:00";
        try
        {
            Open();
            data = HideoutServices.LocationData;
            Assert.Equal([1], data.OwnedCharacters.Keys);
            Assert.Empty(data.OwnedAnotherCostumes);
            Assert.Empty(data.Actions);   // her own set has a move with Oskar
        }
        finally
        {
            foreach (var id in new[] { 2, 4 }) CharacterMasterAPI.GetCharacterEntity(id)!.StartDate = CharacterMasterAPI.GetCharacterEntity(1)!.StartDate;
        }
    }
}
