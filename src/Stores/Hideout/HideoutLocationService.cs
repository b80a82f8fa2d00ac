namespace Ostra.Stores;

/// <summary>
/// Manages the player's hideouts: which one is home, which one other players see, and their names. Exceptions have the code of the failed step.
/// </summary>
public sealed class HideoutLocationService
{
    const int FirstLocation = 1;

    public HideoutLocation? CurrentLocation { get; private set; }

    /// <summary>The id of the last location that the game offers.</summary>
    static int Last => CommonConstants.GetInt("max_hideout_location", 1);

    public void RefreshCurrentLocation() => CurrentLocation = GetLocation(HideoutLocateApi.GetCurrentLocateId());

    /// <summary>Returns null if the game doesn't offer this location yet.</summary>
    public static HideoutLocation? GetLocation(int locationId) => locationId > Last ? null : HideoutLocateApi.GetLocationInfo(locationId);
    public static List<HideoutLocation> GetSelectableLocations() =>
        HideoutLocateApi.GetLocationInfo().FindAll(location => location.LocationId <= Last);

    /// <summary>Copies the layout from the time when there was only one room to the first location.</summary>
    public static void MigrateLocations() => Guard(11401, () => RecordStore.Instance.InTransaction(() =>
    {
        HideoutLocateApi.CopyLayoutedBackgroundToLocation(FirstLocation);
        HideoutLocateApi.CopyLayoutedCharactersToLocation(FirstLocation);
        HideoutLocateApi.CopyLayoutedFurnituresToLocation(FirstLocation);
        HideoutLocateApi.CopyLayoutedAnotherCostumesToLocation(FirstLocation);
        HideoutLocateApi.SetMigrated(true);
    }));

    /// <summary>Does nothing if the location is still locked.</summary>
    public void SetHomeLocation(int locationId) => Guard(11402, () =>
    {
        if (!Require(locationId).IsReleased) return;
        HideoutLocateApi.SetCurrentLocateId(locationId);
        RefreshCurrentLocation();
    });

    public static LocationNameValidation ValidateName(string name)
    {
        var result = LocationNameValidation.InvalidWord;
        Guard(11403, () => result = LocationNameValidator.Validate(name));
        return result;
    }

    public void Rename(int locationId, string name) => Guard(11404, () =>
    {
        HideoutLocateApi.RenameLocation(locationId, name);
        RefreshCurrentLocation();
    });

    /// <summary>Uploads the stored layout of a location, and makes it the one that other players see.</summary>
    public static async Task PublishLocationAsync(int locationId, CancellationToken cancellation)
    {
        try
        {
            ExceptionSimulation.SimulateHideout(11405, FollowUpAction.GotoTitle);
            var location = Require(locationId);
            if (!location.IsReleased) return;
            StatusAPI.SetHideoutLayoutScore(ScoreOf(location));
            await UserDataSnapshots.SaveHideoutLayoutAsync(AccountAPI.GetDisplayableUserId(),
                LayoutSerializerRegistry.Serialize(LoadLocationLayout(locationId)), cancellation);
            HideoutLocateApi.SetPublished(locationId);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            throw Failed(11405, failure);
        }
    }

    /// <summary>Returns the location's score as other players see it, including temporary boosts.</summary>
    public static int ScoreOf(HideoutLocation location) =>
        location.LayoutScore + LayoutScoreCalculator.CalculateBoost(LoadLocationLayout(location.LocationId));

    /// <param name="score">The score without temporary boosts.</param>
    public static void SetLayoutScore(int locationId, int score) =>
        Guard(11406, () => HideoutLocateApi.SetLocationLayoutScore(locationId, score));

    /// <summary>Unlocks the next location: the player has received an item for that.</summary>
    public static void ReleaseNextLocation() => Guard(11407, () =>
    {
        if (GetSelectableLocations().Find(location => !location.IsReleased) is { } next) HideoutLocateApi.ReleaseLocation(next.LocationId);
        else Log.Warning("location is not found. already released all location");
    });

    public static HideoutLayoutDocument LoadLocationLayout(int locationId) => LoadLayout(HideoutServices.LocationData, locationId);

    /// <summary>Loads the layout that other players see. Also works while no hideout is open.</summary>
    public static HideoutLayoutDocument LoadPublishedLayout()
    {
        var data = new PlayerHideoutData();
        data.Initialize();
        data.BuildOwnedElements();
        return LoadLayout(data, HideoutLocateApi.GetLocationState().PublishedLocationId);
    }

    static HideoutLayoutDocument LoadLayout(IHideoutData data, int locationId)
    {
        return new([.. data.GetPlacedCharacters(locationId)], [.. data.GetPlacedFurnitures(locationId)],
            data.GetPlacedBackground(locationId) ?? LayoutSet.CreateDefault().Background.Background,
            [.. data.GetPlacedAnotherCostumes(locationId)]);
    }

    static HideoutLocation Require(int locationId) =>
        GetLocation(locationId) ?? throw new InvalidOperationException($"location is not found. locationId:{locationId}");

    static void Guard(int code, Action step)
    {
        try
        {
            ExceptionSimulation.SimulateHideout(code, FollowUpAction.GotoTitle);
            step();
        }
        catch (Exception failure)
        {
            throw Failed(code, failure);
        }
    }

    static HideoutLocationException Failed(int code, Exception failure)
    {
        Log.Exception(failure);
        return new($"{code}", failure);
    }
}
