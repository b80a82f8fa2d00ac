using System.Numerics;
using Ostra.OutGame.Footer;
using Ostra.OutGame.Hideout;
using Ostra.OutGame.Offers;
using Ostra.OutGame.UI;
using Ostra.Stores;
using Ostra.Tests.UI;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class HideoutTests : GameTest
{
    const int Sofa = 1, WingChair = 2, Tamsin = 1, Oskar = 2, TamsinsWardrobe = 301;
    const float FrameTime = 1 / 60f;

    static List<PlacedElement> Placed(HideoutResourceCategory category) => HideoutServices.Store.PlacedElements[category];

    static void Enter()
    {
        var before = Find<HideoutGestureHandler>();
        SceneNavigator.ChangeScene(new HideoutSceneContext());
        var frame = 0;
        WaitUntil("the room is open", () =>
        {
            if (++frame % 60 == 0 && Find<VoicePackAppealPopup>() is not null) GoOn();
            return Find<HideoutGestureHandler>() is { BlockMode: GestureBlockMode.None } now && now != before;
        });
        Loop.RunFor(1);
        while (PopupProvider.Instance.HasPopup)
        {
            GoOn();
            Loop.RunFor(.5f);
        }
    }

    static void Take(HideoutResourceCategory category, int id)
    {
        Tap<Toggle>(category == HideoutResourceCategory.Furniture ? "_furnitureTabLabel" : "_charaTabLabel");
        Loop.RunFor(.6f);
        Tap(Find<LayoutElementSelectUIView>()!.Node.All<LayoutElementSelectInnerCellView>()
            .Last(cell => cell.Owned.Category == category && cell.Owned.OwnedResource.ResourceId == id));
        Loop.RunFor(.5f);
    }

    /// <summary>Drags an element by its centre, until its corner is at a point of the world.</summary>
    static void Carry(LayoutElementView element, Vector2 corner)
    {
        var eye = Camera.Main!;
        var box = element.GetSpriteAABB();
        var from = eye.ToScreen(box.Center);
        var to = eye.ToScreen(box.Center + new Vector3(corner, 0) - element.Place.Position);
        Swipe(from, to);
    }

    static void OpenLists()
    {
        Tap<CommonTextButton>("furnish");
        WaitUntil("the lists are open", () => Find<HideoutGestureHandler>() is { IsEditMode: true, BlockMode: GestureBlockMode.None });
    }

    static void PutDown()
    {
        Tap<CommonButton>("_determineButton");
        Loop.RunFor(.5f);
    }

    static void TapTab(int number)
    {
        WaitUntil("the tabs can be tapped", () => !LoadingScreen.Instance.IsShowing && Find<FooterView>() is not null);
        Loop.RunFor(.5f);
        Tap(Find<FooterView>()!.Node.All<FooterButtonView>()[number]);
    }

    static void WaitForRoom() => WaitUntil("the room can be looked at", () => !LoadingScreen.Instance.IsShowing
        && Find<HideoutGestureHandler>() is { IsEditMode: false, BlockMode: GestureBlockMode.None });

    static void TapOn(LayoutElementView element)
    {
        TapAt(Camera.Main!.ToScreen(element.GetSpriteAABB().Center));
        Loop.RunFor(.5f);
    }

    [Fact]
    public void A_courier_sits_where_the_player_has_put_them_and_hands_over_a_present_once()
    {
        SkipFirstSteps();
        if (!CharacterAPI.IsOwned(Tamsin)) CharacterAPI.AddNew(Tamsin);
        HideoutAPI.GrantHideoutCharacter(Tamsin);
        ShopAppealAPI.Show(ShopAppealKind.ShopPackGachaGetSkinVoiceChara, TamsinsWardrobe);
        Enter();
        Assert.True(Assert.Single(DataContainers.Instance.PlayerData.PlayerHideoutPackAppealStatusList, row => row.PackId == TamsinsWardrobe).IsAppealed);
        OpenLists();
        Take(HideoutResourceCategory.Furniture, Sofa);
        PutDown();
        var sofa = Find<LayoutElementFurnitureView>()!;
        Take(HideoutResourceCategory.Character, Tamsin);
        var tamsin = Find<LayoutElementCharacterView>()!;
        // Anywhere on the sofa will do.
        Carry(tamsin, new(sofa.Place.Position.X - 1, sofa.Place.Position.Y - .4f));
        Assert.Equal(sofa.LayoutId + "_1", tamsin.OnGroupId);
        PutDown();
        Tap<CommonTextButton>("_saveButton");
        WaitForRoom();

        Enter();
        var seat = Assert.Single(Placed(HideoutResourceCategory.Furniture)).View.LayoutId + "_1";
        Assert.Equal(seat, Assert.Single(Placed(HideoutResourceCategory.Character)).View.OnGroupId);
        // On the sofa, she performs a move that she has unlocked.
        Assert.Equal("Plan", Find<LayoutElementCharacterView>()!.Node.All<ClipPlayer>().Last().Current);
        Assert.Equal(Tamsin, HideoutRewardStore.Instance.Present.CurrentValue?.ResourceId);
        var gifts = DataContainers.Instance.PlayerData.PlayerGiftBoxList.Count;
        // Both the balloon and the courier give the present, but only once. A tap may slip a little.
        var balloon = Camera.Main!.ToScreen(Find<HideoutBalloonView>()!.Place.Position + new Vector3(0, 2, 0));
        Swipe(balloon, balloon + new Vector2(18, 0));
        TapOn(Find<LayoutElementCharacterView>()!);
        // The picture of the present is shown above the head, and no second balloon covers it.
        Assert.Single(Find<HideoutBalloonView>()!.Node.Parent!.All<HideoutBalloonView>());
        Assert.Null(HideoutRewardStore.Instance.Present.CurrentValue);
        Assert.Equal(gifts + 1, DataContainers.Instance.PlayerData.PlayerGiftBoxList.Count);
        Assert.Equal("Present from Tamsin", DataContainers.Instance.PlayerData.PlayerGiftBoxList[^1].Description);

        TapTab(2);
        WaitForMap();
        TapTab(4);
        WaitForRoom();
        Assert.Equal(seat, Find<LayoutElementCharacterView>()!.OnGroupId);
    }

    [Fact]
    public void Seated_couriers_keep_the_chosen_face_and_furniture_in_a_wrong_place_blocks_the_lists()
    {
        SkipFirstSteps();
        if (!CharacterAPI.IsOwned(Tamsin)) CharacterAPI.AddNew(Tamsin);
        HideoutAPI.GrantHideoutCharacter(Tamsin);
        Enter();
        HideoutAPI.GrantFurniture(WingChair, 1);
        OpenLists();
        Take(HideoutResourceCategory.Furniture, Sofa);
        PutDown();
        var sofa = Find<LayoutElementFurnitureView>()!;
        Vector2 corner = new(sofa.Place.Position.X - 1, sofa.Place.Position.Y - .4f);
        Take(HideoutResourceCategory.Character, Tamsin);
        Carry(Find<LayoutElementCharacterView>()!, corner);
        Tap<Toggle>("_smileAnimation");
        PutDown();

        // A chair can't stand on a sofa: until it is somewhere else the lists are closed.
        Take(HideoutResourceCategory.Furniture, WingChair);
        var chair = Find<HideoutGestureHandler>()!.Selected!;
        Carry(chair, corner);
        Take(HideoutResourceCategory.Character, Tamsin);
        Assert.Equal(chair, Find<HideoutGestureHandler>()!.Selected);
        Tap<CommonButton>("_removeButton");
        Tap<CommonTextButton>("_saveButton");
        WaitForRoom();
        Assert.Equal("SmileOnSeat", Find<LayoutElementCharacterView>()!.Node.All<ClipPlayer>().Last().Current);
        Enter();
        Assert.Empty(StuckAnimations.Find([Find<LayoutElementCharacterView>()!.Node]));
    }

    [Fact]
    public void A_new_day_waits_until_the_changed_room_is_saved()
    {
        SkipFirstSteps();
        Enter();
        OpenLists();
        Take(HideoutResourceCategory.Furniture, Sofa);
        PutDown();
        App.Pause();
        Clock.Ahead += TimeSpan.FromDays(1);
        App.Resume();
        Loop.RunFor(2);
        Tap<CommonTextButton>("_saveButton");
        WaitForRoom();
        Assert.Equal((1, false), (Placed(HideoutResourceCategory.Furniture).Count, HideoutServices.Store.HasChanges.CurrentValue));
        TapTab(2);
        WaitUntil("a new day has begun", () => Find<CommonPopup>() is not null);
    }

    [Fact]
    public void Leaving_without_saving_restores_the_room()
    {
        SkipFirstSteps();
        Enter();
        // Whatever comes while the hideout is open can be placed at once.
        HideoutAPI.GrantFurniture(WingChair, 1);
        OpenLists();
        Take(HideoutResourceCategory.Furniture, WingChair);
        PutDown();
        Assert.Single(Placed(HideoutResourceCategory.Furniture));
        Tap<CommonTextButton>("_backButton");
        Loop.RunFor(1);
        GoOn();
        WaitForRoom();
        Assert.Empty(Placed(HideoutResourceCategory.Furniture));
        Assert.Null(Find<LayoutElementFurnitureView>());

        // A tap that comes too late takes nothing from the lists.
        OpenLists();
        var thing = Find<LayoutElementSelectInnerCellView>()!.Box.MiddleOnScreen;
        Tap<CommonTextButton>("_backButton");
        TapAt(thing);
        WaitForRoom();
        Assert.Null(Find<HideoutGestureHandler>()!.Selected);
    }

    /// <summary>Taps the button at different moments while the panel disappears.</summary>
    [Fact]
    public void The_furniture_lists_open_again_even_while_they_are_closing()
    {
        SkipFirstSteps();
        Enter();
        var furnish = Find<CommonTextButton>("furnish")!.Box.MiddleOnScreen;
        for (var frames = 8; frames < 20; frames++)
        {
            OpenLists();
            Loop.RunFor(1);
            Tap(Find<CommonTextButton>("_backButton")!);
            for (var frame = 0; frame < frames; frame++) Loop.Step(FrameTime);
            TapAt(furnish);
            for (var frame = 0; frame < 60; frame++)
            {
                Assert.NotNull(Find<CommonTextButton>("_backButton"));
                Loop.Step(FrameTime);
            }
            Tap<CommonTextButton>("_backButton");
            WaitForRoom();
        }
    }

    [Fact]
    public void Couriers_side_by_side_play_a_shared_animation_until_one_is_picked_up()
    {
        SkipFirstSteps();
        foreach (var courier in (int[])[Tamsin, Oskar])
        {
            if (!CharacterAPI.IsOwned(courier)) CharacterAPI.AddNew(courier);
            HideoutAPI.GrantHideoutCharacter(courier);
            CharacterAPI.SetLevelAndExp(courier, 10, 0);
        }
        Enter();
        OpenLists();
        Take(HideoutResourceCategory.Character, Tamsin);
        PutDown();
        var tamsin = (LayoutElementCharacterView)Placed(HideoutResourceCategory.Character).Single().View;
        Take(HideoutResourceCategory.Character, Oskar);
        var oskar = Find<HideoutGestureHandler>()!.Selected!;
        Carry(oskar, new(tamsin.Place.Position.X + 2 * GridCoordinates.Width, tamsin.Place.Position.Y));
        PutDown();
        Assert.Equal(tamsin.Node, Find<SetAnimationView>()!.Node.Parent);
        TapOn(oskar);
        Assert.Null(Find<SetAnimationView>());
    }

    /// <summary>Groups of couriers that fit in a row, as each has a shared animation with the next.</summary>
    static IEnumerable<int[]> RowsOfCompany()
    {
        var scenes = HideoutServices.LocationData.Actions.Values.Where(action => action.CharacterActionType == HideoutActionType.Set)
            .Select(action => action.CharacterIds.ToArray()).ToList();
        foreach (var scene in scenes)
        {
            List<int> row = [.. scene];
            while (scenes.Find(next => next[0] == row[^1] && !row.Contains(next[^1])) is { } more) row.AddRange(more[1..]);
            yield return [.. row];
        }
    }

    static IEnumerable<int[]> OrdersOf(int[] couriers) => couriers.Length < 2 ? [couriers]
        : couriers.SelectMany(first => OrdersOf([.. couriers.Where(courier => courier != first)]).Select(rest => (int[])[first, .. rest]));

    [Fact]
    [Trait("Kind", "sweep")]
    public void Every_courier_is_drawn_once_whoever_joins_or_leaves_a_shared_animation()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        foreach (var courier in DataContainers.Instance.Hideout.LayoutableCharacterList!.Select(row => row.CharacterUniqId))
        {
            if (!CharacterAPI.IsOwned(courier)) CharacterAPI.AddNew(courier);
            HideoutAPI.GrantHideoutCharacter(courier);
            CharacterAPI.SetLevelAndExp(courier, 10, 0);
        }
        Enter();
        var room = Find<Designer>()!;
        var editor = new PlacementEditor(new HideoutElementViews());
        var ground = HideoutServices.Store.FindCellGroup(LayoutModel.GroundGroupId)!;
        var rows = RowsOfCompany().ToList();
        Assert.Contains(rows, row => row.Length > 2);
        foreach (var row in rows)
            foreach (var order in OrdersOf(row))
            {
                foreach (var courier in order) Put(courier);
                foreach (var courier in order)
                {
                    editor.Select(editor.Elements.Single(element => element.ResourceId == courier));
                    Check();
                    editor.Determine();
                    Check();
                }
                Loop.Run(HideoutServices.ActionCreator.SaveLayoutAsync(default));
                var before = Scenes();
                Assert.NotEmpty(before);
                editor.ClearAll();
                room.Reload();
                Assert.Equal(before, Scenes());
                room.ClearAll();

                void Put(int courier)
                {
                    var couriers = HideoutServices.Store.OwnedElements[HideoutResourceCategory.Character];
                    editor.Pick(couriers.Single(owned => owned.OwnedResource.ResourceId == courier), default);
                    editor.Drag(ground, (14 + 2 * Array.IndexOf(row, courier), 10));
                    editor.Determine();
                    Check();
                }

                void Check()
                {
                    foreach (var view in editor.Elements.Cast<LayoutElementView>()) view.StopViewModeAnimation();
                    var shown = editor.Elements.Cast<LayoutElementView>().SelectMany(view => view.Node.All<Picture>())
                        .Where(picture => picture.Node.IsActive).Select(picture => picture.Sprite?.Name ?? "").Where(name => name.Contains("-figure"));
                    var names = editor.Elements.Select(element => CharacterMasterAPI.GetCharacterCategory(element.ResourceId).ToLowerInvariant());
                    Assert.Equal(names.Select(name => $"{name}-figure").Order(), shown.Order());
                }
            }

        static string[] Scenes() => [.. HideoutServices.Store.SetTriggersByLayoutId.Select(scene => $"{scene.Key} {scene.Value.Name}").Order()];
    }

    [Fact]
    public void Only_holding_the_courier_itself_opens_its_list_of_moves()
    {
        SkipFirstSteps();
        if (!CharacterAPI.IsOwned(Tamsin)) CharacterAPI.AddNew(Tamsin);
        HideoutAPI.GrantHideoutCharacter(Tamsin);
        Enter();
        OpenLists();
        Take(HideoutResourceCategory.Character, Tamsin);
        PutDown();
        Tap<CommonTextButton>("_saveButton");
        WaitForRoom();
        TapOn(Find<LayoutElementCharacterView>()!);
        Hold(Find<CommonButton>("_photo")!.Box.MiddleOnScreen);
        Assert.False(PopupProvider.Instance.HasPopup);

        // A double tap resets the zoom, even on a courier.
        var eye = Camera.Main!;
        var usual = Camera.Main!.Size;
        Vector2 Courier() => eye.ToScreen(Find<LayoutElementCharacterView>()!.GetSpriteAABB().Center);
        WaitUntil("the present is stored", () => !LoadingScreen.Instance.IsShowing);
        Input.TurnWheel(Courier(), 3);
        Loop.RunFor(1);
        Assert.True(eye.Size < usual);
        TapAt(Courier());
        TapAt(Courier());
        Loop.RunFor(1);
        Assert.Equal(usual, eye.Size, .01f);

        Hold(Courier());
        Assert.NotNull(Find<HideoutActionDetailPopup>());
    }

    [Fact]
    public void A_flick_moves_the_room_equally_far_at_any_frame_rate()
    {
        SkipFirstSteps();
        Enter();
        var eye = Camera.Main!;
        Assert.All([20, 60, 100], rate =>
        {
            Find<HideoutCameraOperator>()!.ResetCamera();
            Input.PressAt(0, new(300, 300));
            for (var frame = 1; frame <= rate / 5; frame++)
            {
                Input.MoveTo(0, new(300 + 600f * frame / rate, 300));
                Loop.Step(1f / rate);
            }
            Input.ReleaseAt(0, new(420, 300));
            var released = eye.Place.Position.X;
            Loop.RunFor(2);
            Assert.Equal(released - 10 * RoomSettings.Current.CameraFlickSpeed, eye.Place.Position.X, .01f);
        });
    }

    /// <summary>No step is lost, however fast they follow each other, and the view follows meanwhile.</summary>
    [Fact]
    public void Fast_pinches_and_wheel_turns_zoom_by_the_full_amount()
    {
        SkipFirstSteps();
        Enter();
        var eye = Camera.Main!;
        var usual = Camera.Main!.Size;
        var middle = new Vector2(320, 500);
        for (var notch = 0; notch < 5; notch++)
        {
            Input.TurnWheel(middle, 1);
            Loop.Step(FrameTime);
        }
        Loop.RunFor(1);
        Assert.Equal(usual * MathF.Pow(.88f, 5), eye.Size, .01f);
        for (var tap = 0; tap < 2; tap++) TapAt(new(40, 300));
        Loop.RunFor(1);

        const int Way = 200;
        Input.PressAt(0, middle);
        Input.PressAt(1, middle + new Vector2(120, 0));
        for (var way = 0; way <= Way; way += 4)
        {
            Input.MoveTo(1, middle + new Vector2(120 + way, 0));
            Loop.Step(FrameTime);
        }
        var zoomed = usual - Way * RoomSettings.Current.PitchSpeed;
        Assert.InRange(eye.Size, zoomed, zoomed + usual / 5);
        Loop.RunFor(1);
        Assert.Equal(zoomed, eye.Size, .2f);

        // The finger that stays down after a pinch doesn't move the view.
        var place = eye.Place.Position;
        Input.ReleaseAt(1, middle + new Vector2(320, 0));
        Loop.Step(FrameTime);
        Swipe(middle, middle + new Vector2(0, 100));
        Loop.RunFor(1);
        Assert.Equal(place, eye.Place.Position);
    }

    [Fact]
    public void The_zoom_on_arrival_starts_in_the_first_frame_and_continues_in_full_view()
    {
        SkipFirstSteps();
        Enter();
        var eye = Camera.Main!;
        var usual = Camera.Main!.Size;
        Find<HideoutCameraOperator>()!.Arrive();
        Assert.True(eye.Size > usual * 1.5f);
        Loop.RunFor(.4f);
        Assert.True(eye.Size > usual * 1.5f);
        Tap(Find<Image>("_fullViewModeView")!);
        Loop.RunFor(1);
        Assert.Equal(usual, eye.Size, .01f);
    }

    static void Hold(Vector2 at)
    {
        Input.PressAt(0, at);
        Loop.RunFor(2);
        Input.ReleaseAt(0, new(320, 1100));
        Loop.RunFor(.5f);
    }

    [Fact]
    public void An_outfit_bought_in_the_hideout_is_in_the_lists_at_once()
    {
        SkipFirstSteps();
        StatusAPI.SetBirthDate("199001");
        if (!CharacterAPI.IsOwned(Tamsin)) CharacterAPI.AddNew(Tamsin);
        HideoutAPI.GrantHideoutCharacter(Tamsin);
        ShopAppealAPI.Show(ShopAppealKind.ShopPackGachaGetSkinVoiceChara, TamsinsWardrobe);
        SceneNavigator.ChangeScene(new HideoutSceneContext());
        WaitUntil("the offer is there", () => Find<VoicePackAppealPopup>() is not null);
        Loop.RunFor(1.5f);
        Tap<CommonButton>("_purchaseButton");
        var outfits = DataContainers.Instance.PlayerData.PlayerHideoutOwnedAnotherCostumeList;
        WaitUntil("the outfit has come", () => outfits.Count > 0);
        var frame = 0;
        WaitUntil("the room is open", () =>
        {
            if (++frame % 90 == 0 && PopupProvider.Instance.HasPopup) GoOn();
            return !PopupProvider.Instance.HasPopup && Find<HideoutGestureHandler>() is { BlockMode: GestureBlockMode.None };
        });
        OpenLists();
        Take(HideoutResourceCategory.AnotherCostume, outfits[0].ResourceId);
        Assert.Equal(outfits[0].ResourceId, Find<HideoutGestureHandler>()!.Selected?.ResourceId);
    }

    [Fact]
    public void Escape_brings_back_what_a_full_view_hides()
    {
        SkipFirstSteps();
        Enter();
        var eye = Find<Image>("_fullViewModeView")!;
        var open = eye.Sprite;
        Tap<CommonButton>("_fullViewMode");
        Loop.RunFor(1);
        Assert.NotEqual(open, eye.Sprite);
        Press(Key.Escape);
        Assert.Equal(open, eye.Sprite);
    }

    [Fact]
    public void The_room_can_be_photographed()
    {
        SkipFirstSteps();
        Enter();
        Tap<CommonButton>("_photo");
        WaitUntil("the photo is taken", () => Find<CommonButton>("_shareButton")?.GetInteractable() ?? false);
        Tap<CommonButton>("_shareButton");
        WaitUntil("the photo is kept", () => Directory.Exists(PictureExport.Folder) && Directory.GetFiles(PictureExport.Folder, "*.png").Length == 1);
    }

    [Fact]
    public void Filters_of_furniture_count_at_once_and_closing_keeps_them()
    {
        SkipFirstSteps();
        Enter();
        OpenLists();
        Tap<Toggle>("_furnitureTabLabel");
        Tap<CommonButton>("_sortButton");
        Loop.RunFor(1);
        Tap(Find<FilterTogglesView>()!.Node.All<Toggle>().Last());
        Assert.Equal([FurnitureSize.Large], LayoutSelectFilterStore.Instance.Condition.SizeFilters);
        Tap<CommonButton>("_closeButton");
        Loop.RunFor(1);
        Assert.Equal([FurnitureSize.Large], LayoutSelectFilterStore.Instance.Condition.SizeFilters);
    }

    [Fact]
    public void The_view_follows_fingers_and_never_leaves_the_room()
    {
        SkipFirstSteps();
        Enter();
        var eye = Camera.Main!;
        var start = Camera.Main!.Place.Position.X;
        Swipe(new(500, 600), new(300, 600));
        Assert.True(eye.Place.Position.X > start + 3);
        for (var i = 0; i < 8; i++) Swipe(new(600, 600), new(50, 600));
        Assert.InRange(eye.ToWorld(new(640, 568)).X, GridCoordinates.Right - .1f, GridCoordinates.Right + .1f);

        Input.TurnWheel(new(320, 568), 5);
        Loop.RunFor(1);
        Assert.True(eye.Size < 21);

        // Over a button, the wheel zooms by simulating two fingers, which must not press it.
        Input.TurnWheel(Find<CommonTextButton>("furnish")!.Box.MiddleOnScreen, .5f);
        Loop.Step(FrameTime);
        Thread.Sleep(200);
        Loop.RunFor(1);
        Assert.False(Find<HideoutGestureHandler>()!.IsEditMode);
    }

    static void Swipe(Vector2 from, Vector2 to)
    {
        Input.PressAt(0, from);
        Loop.Step(FrameTime);
        for (var i = 1; i <= 10; i++)
        {
            Input.MoveTo(0, Vector2.Lerp(from, to, i / 10f));
            Loop.Step(FrameTime);
        }
        Input.ReleaseAt(0, to);
        Loop.RunFor(1);
    }

    [Fact]
    public void Each_hideout_keeps_its_own_furniture_and_the_picture_of_its_last_save()
    {
        SkipFirstSteps();
        Enter();
        var picture = ResourceLoader.GetHideoutLocationPicturePath(1);
        WaitUntil("the room has its first picture", () => Files.Exists(picture));
        File.Delete(Files.Path(picture));
        OpenLists();
        Take(HideoutResourceCategory.Furniture, Sofa);
        PutDown();
        Tap<CommonTextButton>("_saveButton");
        WaitForRoom();
        Assert.True(Files.Exists(picture));

        HideoutLocationService.ReleaseNextLocation();
        // The game's own names may have a blank; those of players may not.
        Assert.Equal(LocationNameValidation.Success, LocationNameValidator.Validate("Hideout 2"));
        Assert.Equal(LocationNameValidation.InvalidWord, LocationNameValidator.Validate("My place"));
        MoveTo(2);
        Assert.Contains(HideoutCoreStore.Instance.SelectableLocations, home => home.Name.EndsWith("Attic2", StringComparison.Ordinal));
        Assert.Empty(Placed(HideoutResourceCategory.Furniture));
        MoveTo(1);
        Assert.Single(Placed(HideoutResourceCategory.Furniture));
    }

    static void MoveTo(int location)
    {
        var before = Find<HideoutGestureHandler>();
        Tap(Find<LocateSelectView>()!);
        Loop.RunFor(1);
        // The tap that ends the typing of a name has to count, too.
        Find<TextField>()!.Focus();
        Input.Type($"Attic{location}");
        Tap(Find<LocateSelectPopup>()!.Node.All<LocateSelectInnerCellView>().Single(tile => tile.Location.LocationId == location).Node.All<CommonButton>()[0]);
        WaitUntil("the crew has moved", () => Find<HideoutGestureHandler>() is { BlockMode: GestureBlockMode.None } now && now != before);
        Loop.RunFor(.5f);
    }
}
