/*
 * Drives the debug panel and the tools behind it in a headless game. The small helpers act as a
 * user: open the panel with F1, scroll to a line by its name, tap it, and let game time pass so
 * that the effect can show. Some tests go through the panel this way, others call the option
 * objects, the map editor or the draw simulator directly, and then both kinds check stores, master
 * data, views or the log. The option page of the hideout is a shared instance, so values set there
 * outlast the step that needed them and are put back.
 */
using Ostra.Debugging;
using Ostra.OutGame.Hideout;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.Debugging;

/// <summary>Uses the debug panel as a developer does.</summary>
public sealed class DebugPanelTests : GameTest
{
    static void PressF1()
    {
        // The key stays down for one step of the loop, so that the game can see it pressed before
        // it is released. F1 works as a switch: the same call closes an open panel.
        Input.PressKey(Key.F1);
        Loop.Step(.02f);
        Input.ReleaseKey(Key.F1);
        Loop.RunFor(.2f);
    }

    /// <summary>Opens the panel at its first page: it would begin with the one that another test has left open.</summary>
    static void OpenPanel()
    {
        PressF1();
        // On the first page no active back button is found, so nothing is tapped.
        var back = Find<DebugPanel>()!.Node.All<CommonButton>().FirstOrDefault(button => button.Node is { Name: "_backButton", IsActive: true });
        if (back is not null) Tap(back);
        Loop.RunFor(.2f);
    }

    /// <summary>
    /// Searched anew at every access, because scrolling or changing the page changes which cells
    /// exist.
    /// </summary>
    static DebugEntryCell[] Lines => [.. Find<DebugPanel>()!.Node.All<DebugEntryCell>()];
    static string NameOf(DebugEntryCell line) => line.Node.Below<Text>()!.Value;

    static void Press(string name)
    {
        var list = Find<DebugPanel>()!.Node.Below<RecyclingList>()!;
        // Scrolls from the top in steps of 100 until a cell bears the name or the end is reached.
        // If the name never turns up, First below throws and the test fails there.
        for (list.Position = 0; list.Position < list.ScrollSize && Lines.All(line => NameOf(line) != name); list.Position += 100) { }
        Loop.RunFor(.1f);
        Tap(Lines.First(line => NameOf(line) == name));
        Loop.RunFor(.8f);
    }

    static void EnterHideout()
    {
        SkipLessons(TutorialType.EditHideOut, TutorialType.HideoutLocate, TutorialType.SocialHideOut);
        // When the player is already in a hideout, the old handler would satisfy the wait at once.
        // Remembering it makes the wait last until a new room has replaced it.
        var before = Find<HideoutGestureHandler>();
        SceneNavigator.ChangeScene(new HideoutSceneContext());
        WaitUntil("the room is open", () => Find<HideoutGestureHandler>() is { BlockMode: GestureBlockMode.None } now && now != before
            && !LoadingScreen.Instance.IsShowing);
    }

    [Fact]
    public void The_debug_panel_shows_the_pages_of_the_scene_and_runs_their_commands()
    {
        EnterMap();
        OpenPanel();
        Assert.Contains("Scratch", Lines.Select(NameOf));
        Assert.DoesNotContain("HideOut", Lines.Select(NameOf));

        Press("Scratch");
        Press("AddScratchItem100");
        var card = ScratchMasterAPI.GetCurrentEvent()!;
        int Cards() => InventoryStore.GetCount((ItemType)card.CostItemType, $"{card.CostItemId}");
        Assert.Equal(100, Cards());
        // The forced grade applies while this toggle is on. Typing a lower-case b and Enter gives
        // grade B even for a draw from an empty list; with the toggle off again, the same draw
        // gives None.
        Tap(Find<DebugPanel>()!.Node.Below<Toggle>()!);
        var grade = Lines.Single(line => NameOf(line) == "LotteryControlPrizeGrade").Node.Below<TextField>()!;
        grade.Focus();
        Input.Type("b");
        Input.PressKey(Key.Enter);
        Loop.RunFor(.5f);
        Assert.Equal(("B", PrizeGrade.B), (grade.Text, new ScratchLottery().Draw([])));
        Tap(Find<DebugPanel>()!.Node.Below<Toggle>()!);
        Assert.Equal(PrizeGrade.None, new ScratchLottery().Draw([]));

        // With all its dates in the past the event isn't current, and the command leaves the 100
        // cards alone. Moving the two end dates into the future lets the same command remove them.
        card.StartDate = card.EndDate = card.PrizeReceiveEndDate = "2020-1-1 0:00:00";
        Press("RemoveScratchItem");
        Assert.Equal(100, Cards());
        card.EndDate = card.PrizeReceiveEndDate = "2036-1-1 0:00:00";
        Press("RemoveScratchItem");
        Assert.Equal(0, Cards());
        PressF1();
        Assert.Null(Find<DebugPanel>());
    }

    [Fact]
    public void The_hideout_page_grants_furniture_and_adjusts_the_grid_and_the_camera()
    {
        SkipFirstSteps();
        EnterHideout();
        OpenPanel();
        Press("HideOut");
        Press("MigrateReset");
        Press("ReleaseAllFurniture");
        var owned = HideoutServices.Store.OwnedElements[HideoutResourceCategory.Furniture];
        Assert.Equal(DataContainers.Instance.Hideout.LayoutableFurnitureList!.Count, owned.Count);
        Press("UnLockAllLocation");
        Assert.All(HideoutLocateApi.GetLocationInfo(), location => Assert.True(location.IsReleased));
        // Enters again so that the room is built from the state that the commands have left.
        EnterHideout();

        // The sofa from the old single room has been moved into this one.
        LayoutElementView Sofa() => Find<RootView>()!.Node.Scene.Roots.SelectMany(root => root.All<LayoutElementFurnitureView>()).Single();
        Assert.Equal(("2_1_test", new CellIndex(16, 15)), (Sofa().LayoutId, Sofa().AnchorIndex));
        var page = HideOutDebugOptions.Instance;
        var before = Sofa().Place.Position;
        try
        {
            page.Theta = 20;
            page.MaxPitch = 12;
            Loop.RunFor(.2f);
            Assert.Equal(new CellIndex(16, 15), Sofa().AnchorIndex);
            // The X of a cell shifts with its row times the tangent of Theta, and the tangent of
            // the usual 32.005 degrees is about .625. For row 15 and 20 degrees that is 15 * (.364
            // - .625), so the sofa moves by about -3.92 while its cell stays the same.
            Assert.Equal(before.X + 15 * (MathF.Tan(20 * MathF.PI / 180) - .625f), Sofa().Place.Position.X, .01f);
            Find<HideoutCameraOperator>()!.ResetCamera();
            Assert.Equal(12, Camera.Main!.Size);
        }
        finally
        {
            // Restored even after a failed assertion, since later tests use the same page. The
            // check below also needs these exact values to find the sofa back in its old place.
            page.Theta = 32.005f;
            page.MaxPitch = 21.8f;
            Loop.RunFor(.2f);
        }
        Assert.Equal(before, Sofa().Place.Position);
        HideOutDebugOptions.Instance.DumpCellGroups();
        // Joins the two latest log lines, so that the text may stand in either of them.
        Assert.Contains("LayoutId : 2_1_test, AnchorIndex : (16, 15), OnGroupId : 0 ", Log.Recent()[^1].Text + Log.Recent()[^2].Text);
    }

    [Fact]
    public void Test_likes_come_from_fifteen_accounts_and_the_player_keeps_their_own()
    {
        SkipFirstSteps();
        EnterHideout();
        var page = HideOutDebugOptions.Instance;
        var me = AccountAPI.GetDisplayableUserId();
        Loop.Run(page.TestGetLike());
        Assert.Equal(15, HideoutSocialStore.Instance.ReceivedLikeInformation.CurrentValue!.LikedUsers.Count);
        // The likes come from other accounts, so this makes sure that the game is still signed in
        // as the same player afterwards.
        Assert.Equal(me, Loop.Run(GameApi.Instance.FetchUserInformation()).DisplayableUserId);

        // Rooms of other players can be copied and visited.
        var host = Loop.Run(GameApi.Instance.FetchTrendUsers())[0].DisplayableUserId;
        page.SyncLayoutDisplayableUserId = host;
        page.DebugTravelDisplayableUserId = host;
        Loop.Run(page.SyncLayoutInS3());
        Assert.NotEmpty(DataContainers.Instance.PlayerData.GetPlayerHideoutLayoutedFurnitureInLocationList(1)!);
        Loop.Run(page.TestTravel());
        WaitUntil("the other room is open", () => HideoutTravelSceneStarter.Instance?.Context.Target?.UserId == host);
        page.DebugTravelDisplayableUserId = "";
    }

    [Fact]
    public void Adding_or_buying_the_test_voice_pack_twice_creates_it_once()
    {
        SkipFirstSteps();
        EnterHideout();
        // Counts the pack in the master data first and among the player's purchases second.
        // Releasing gives (1, 0), buying gives (1, 1) even without a release before it, and
        // deleting clears both.
        var page = HideOutDebugOptions.Instance;
        (int, int) Packs() => (ShopPackMasterAPI.GetRows().Count(row => row.ShopPackId == 9999999),
            DataContainers.Instance.PlayerData.PlayerShopPackList.Count(row => row.ShopPackId == 9999999));
        page.ReleaseVirtualVoicePack();
        page.ReleaseVirtualVoicePack();
        Assert.Equal((1, 0), Packs());
        SceneNavigator.ChangeScene(new ShopSceneContext(ShopCategory.Pack, 0, false));
        WaitUntil("the market sells it", () => ShopPackMasterAPI.GetPacksOnSale().Exists(pack => pack.Name == "dummy"));
        page.DeleteVirtualVoicePack();
        page.BuyVirtualVoicePack();
        page.BuyVirtualVoicePack();
        Assert.Equal((1, 1), Packs());
        page.DeleteVirtualVoicePack();
        Assert.Equal((0, 0), Packs());
    }

    [Fact]
    public void A_simulated_error_code_makes_an_action_fail()
    {
        SkipFirstSteps();
        EnterHideout();
        HideOutDebugOptions.Instance.DebugSimulationErrorCode = 11402;
        var failure = Assert.Throws<HideoutLocationException>(() => HideoutServices.ActionCreator.SetHomeLocation(1));
        Assert.EndsWith("\n code:11402", failure.Message);
        // The code would make later actions fail too. The same call must now pass without an
        // exception.
        HideOutDebugOptions.Instance.DebugSimulationErrorCode = 0;
        HideoutServices.ActionCreator.SetHomeLocation(1);
    }

    [Fact]
    public void The_map_editor_exports_a_map_as_it_was_loaded_except_for_edits()
    {
        EnterMap();
        var file = new MapLayout();
        var written = new MapLayout();
        // D3 pads the number with zeros, so map 7 is read from map_007.
        file.Load($"Normal/map_{MapStore.Instance.FieldData!.ResourceMapId:D3}");
        var editor = MapLayoutEditor.Current!;
        written.Read(editor.Export());
        Assert.Equal(file.Ground, written.Ground);
        Assert.Equal(file.Nodes, written.Nodes);
        Assert.Equal(file.NpcNodes, written.NpcNodes);
        Assert.Equal(file.Roads, written.Roads);

        // Move a spot, and draw its road again.
        var page = new MapOptions { Spot = 1, X = 1, DrawRoad = true };
        page.ClearRoad();
        TapAt(new(320, 300));
        // With drawing off, the second tap adds no point, so the road keeps the single one from
        // the first tap.
        page.DrawRoad = false;
        TapAt(new(320, 300));
        written = new();
        written.Read(editor.Export());
        Assert.Equal((1, file.Nodes[1].Y), (written.Nodes[1].X, written.Nodes[1].Y));
        Assert.Equal(0, Assert.Single(written.Roads[1]).X, .01f);
        Assert.Equal(file.Roads[2], written.Roads[2]);
    }

    [Fact]
    public void Simulated_draws_match_the_rates_that_players_are_shown()
    {
        EnterMap();
        var way = GachaAPI.GetGachaDetails().First(way => way is { NormalCnt: > 0, FixCnt: > 0 });
        var drawn = GachaValidator.Simulate(way, 20_000);
        Assert.Equal((20_000 * way.NormalCnt, 20_000 * way.FixCnt), (drawn.Normal.Draws, drawn.Fix.Draws));
        var told = GachaAPI.ComputeRates(GachaAPI.NormalTypes(way.NormalGroupId)).ToDictionary(rate => (rate.ItemType, rate.UniqId), rate => rate.Percent);
        Assert.All(drawn.Normal.Rates, rate =>
        {
            // The lookup also fails the test if an item was drawn that players aren't told about.
            // The tolerance shrinks with more draws: for 1 percent and 20,000 draws it is 6 *
            // sqrt(100 / 20,000), about .42 percentage points.
            var percent = told[(rate.ItemType, rate.UniqId)];
            // Six standard deviations.
            Assert.Equal(percent, rate.Percent, 6 * MathF.Sqrt(percent * 100 / drawn.Normal.Draws));
        });
        // Without draws there is nothing to divide by, and the list of rates stays empty.
        Assert.Empty(GachaValidator.Simulate(way, 0).Normal.Rates);

        OpenPanel();
        Press("PartsBox");
        Tap(Lines.OfType<DebugButtonCell>().First());
        WaitUntil("the result is there", () => Find<PartsBoxGachaDebugOutput>() is not null);
        Assert.NotNull(Find<DebugPartsGachaRateCellView>());
    }
}
