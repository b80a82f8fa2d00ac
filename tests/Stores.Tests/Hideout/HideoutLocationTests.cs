using ZQ.AWS;

namespace Ostra.Tests.Hideout;

public sealed class HideoutLocationTests : HideoutTest
{
    [Theory]
    [InlineData("", LocationNameValidation.Empty)]
    [InlineData("Tenletters", LocationNameValidation.Success)]
    [InlineData("Elevenletter", LocationNameValidation.TooLong)]
    [InlineData("My room", LocationNameValidation.InvalidWord)]
    [InlineData("a-b", LocationNameValidation.InvalidWord)]
    [InlineData("🏠", LocationNameValidation.InvalidWord)]
    [InlineData("xbadwordx", LocationNameValidation.InvalidWord)]
    public void Location_names_are_checked_for_length_letters_and_bad_words(string name, LocationNameValidation result)
    {
        var words = DataContainers.Instance.Outgame.NgWordList;
        DataContainers.Instance.Outgame.NgWordList = [new() { Word = "" }, new() { Word = "badword" }];
        Assert.Equal(result, LocationNameValidator.Validate(name));
        DataContainers.Instance.Outgame.NgWordList = words;
    }

    [Fact]
    public void The_default_location_names_are_valid_in_every_language()
    {
        var names = Directory.GetFiles(Path.Combine(Packer.Checkout.Content, "texts"), "*.tsv").SelectMany(File.ReadLines)
            .Where(line => line.StartsWith("hideout-locate-api-initialize-player-hideout-location-name\t", StringComparison.Ordinal))
            .Select(line => string.Format(line.Split('\t')[1], 15)).ToArray();
        Assert.Equal(4, names.Length);
        Assert.All(names, name => Assert.Equal(LocationNameValidation.Success, LocationNameValidator.Validate(name.Replace(" ", ""))));
        Assert.All(names, name => Assert.InRange(name.Length, 1, LocationNameValidator.MaxLength));
    }

    [Fact]
    public void Each_location_keeps_its_own_layout_and_opens_with_a_key()
    {
        Open();
        Put(Courier(1, (10, 10)));
        Loop.Run(Hideout.SaveLayoutAsync(default));

        Hideout.SetHomeLocation(2);   // closed
        Assert.Equal(1, Store.GetLocationStatus().HomeLocationId);
        for (var keys = 0; keys < 3; keys++) HideoutLocationService.ReleaseNextLocation();
        Assert.Equal([true, true, true], Store.SelectableLocations.Select(location => location.IsReleased));
        Hideout.SetHomeLocation(2);
        Hideout.RenameLocation(2, "Attic");
        Hideout.LoadLayout(false);
        Assert.Equal((2, "Attic", 0), (Store.CurrentLocation!.LocationId, Store.CurrentLocation.Name, Store.LoadedLayout.CurrentValue!.Characters.Count));
        Hideout.SetHomeLocation(1);
        Hideout.LoadLayout(false);
        Assert.Single(Store.LoadedLayout.CurrentValue!.Characters);
        Assert.Equal("11402", Assert.Throws<HideoutLocationException>(() => Hideout.SetHomeLocation(4)).Code);
    }

    [Fact]
    public void The_layout_of_an_old_version_is_moved_to_the_first_location_once()
    {
        RecordStore.Instance.Save(new PlayerHideoutLayoutedCharacterRecord
        {
            Id = 1, ResourceId = 1, LayoutId = "1_1", ParentLayoutId = "", AnchorIndexX = 7, AnchorIndexY = 3, PoseState = "Old",
        });
        Open();
        var moved = Store.LoadedLayout.CurrentValue!.Characters.Single().Character!;
        Assert.Equal((new CellIndex(7, 3), "Empty", "OnFurniture"), (moved.AnchorIndex, moved.PoseState, Store.GetCharacterPoseState(1).Pose));
        Hideout.LoadLayout(false);
        Loop.Run(Hideout.SaveLayoutAsync(default));   // an empty room
        Open();
        Assert.Empty(Store.LoadedLayout.CurrentValue!.Characters);
    }

    void ConnectStorage() =>
        AwsClient.SetUp(new(0, 1, "eu-west-3:pool", TimeSpan.FromSeconds(20), "http://storage", "http://storage",
            new HttpClient(Connection, disposeHandler: false)));

    [Fact]
    public void Visitors_see_the_location_that_the_player_publishes() => Play(async () =>
    {
        ConnectStorage();
        Open();
        Put(Courier(1, (10, 10)));
        await Hideout.SaveLayoutAsync(default);
        HideoutLocationService.ReleaseNextLocation();
        foreach (var (location, couriers) in new[] { (2, 0), (1, 1) })
        {
            await Hideout.PublishLocationAsync(location, default);
            var seen = (await UserDataSnapshots.LoadHideoutLayoutAsync(AccountAPI.GetDisplayableUserId(), default))!;
            Assert.Equal((location, couriers), (Store.GetLocationStatus().PublishedLocationId, seen.Characters.Count));
        }
    });

    [Fact]
    public void Visitors_see_the_published_room_as_it_was_last_saved() => Play(async () =>
    {
        ConnectStorage();
        Open();
        Put(Furniture(1, (4, 2), (10, 10)));
        Put(Courier(1, (20, 10)));
        await Hideout.SaveLayoutAsync(default);
        var score = HideoutSocialStore.Instance.LayoutScore.CurrentValue;
        Assert.Equal((true, score), (score > 0, StatusAPI.GetHideoutLayoutScore()));

        var visited = new TravelHideoutData((await UserDataSnapshots.LoadHideoutLayoutAsync(AccountAPI.GetDisplayableUserId(), default))!);
        Locator.Instance.Register<IHideoutData>(visited);
        Locator.Instance.Register<IHideoutStore>(TravelHideoutStore.Instance);
        Locator.Instance.Register<IHideoutActionCreator>(new HideoutTravelActionCreator());
        visited.Initialize();
        Hideout.InitializeHideout((40, 29), LayoutModel.GroundGroupId);
        Hideout.LoadLayout(false);
        var layout = HideoutServices.Store.LoadedLayout.CurrentValue!;
        var furniture = layout.Furnitures.Single();
        var background = layout.Background;
        Assert.Equal((1, new CellIndex(10, 10), 1, 1),
            (layout.Characters.Single().ResourceId, furniture.Furniture!.AnchorIndex, furniture.ResourceId, background.ResourceId));
        Put(Courier(1, (20, 10)));
        Assert.Single(HideoutServices.Store.PlacedElements[HideoutResourceCategory.Character]);

        // Without a connection, the player's own room is still saved.
        Locator.Instance.Register<IHideoutData>(new PlayerHideoutData());
        Open();
        Connection.IsDown = true;
        await Hideout.SaveLayoutAsync(default);
        Assert.Empty(Player.GetPlayerHideoutLayoutedCharacterInLocationList(1)!);
    });
}
