namespace Ostra.Stores;

/// <summary>The player's hideouts: which one is home, which one others see, what they are called. A failure names its step.</summary>
public sealed class HideoutLocationService
{
    const int FirstLocation = 1;

    public HideoutLocation? CurrentLocation { get; private set; }

    /// <summary>The last one that the game has.</summary>
    static int Last => CommonConstants.GetInt("max_hideout_location", 1);

    public void RefreshCurrentLocation() => CurrentLocation = GetLocation(HideoutLocateApi.GetCurrentLocateId());

    /// <summary>None when the game doesn't have it yet.</summary>
    public static HideoutLocation? GetLocation(int locationId) => locationId > Last ? null : HideoutLocateApi.GetLocationInfo(locationId);
    public static List<HideoutLocation> GetSelectableLocations() =>
        HideoutLocateApi.GetLocationInfo().FindAll(location => location.LocationId <= Last);

    /// <summary>What stood in the one room of old stands in the first location from now on.</summary>
    public static void MigrateLocations() => Guard(11401, () => RecordStore.Instance.InTransaction(() =>
    {
        HideoutLocateApi.CopyLayoutedBackgroundToLocation(FirstLocation);
        HideoutLocateApi.CopyLayoutedCharactersToLocation(FirstLocation);
        HideoutLocateApi.CopyLayoutedFurnituresToLocation(FirstLocation);
        HideoutLocateApi.CopyLayoutedAnotherCostumesToLocation(FirstLocation);
        HideoutLocateApi.SetMigrated(true);
    }));

    /// <summary>A closed location stays closed.</summary>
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

    /// <summary>Others see this location from now on, as it is stored now.</summary>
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

    /// <summary>As others hear of it today.</summary>
    public static int ScoreOf(HideoutLocation location) =>
        location.LayoutScore + LayoutScoreCalculator.CalculateBoost(LoadLocationLayout(location.LocationId));

    /// <param name="score">Without what a week brings on top.</param>
    public static void SetLayoutScore(int locationId, int score) =>
        Guard(11406, () => HideoutLocateApi.SetLocationLayoutScore(locationId, score));

    /// <summary>The player has found another key.</summary>
    public static void ReleaseNextLocation() => Guard(11407, () =>
    {
        if (GetSelectableLocations().Find(location => !location.IsReleased) is { } next) HideoutLocateApi.ReleaseLocation(next.LocationId);
        else Log.Warning("location is not found. already released all location");
    });

    public static HideoutLayoutDocument LoadLocationLayout(int locationId) => LoadLayout(HideoutServices.LocationData, locationId);

    /// <summary>What others are to see, also while no hideout is open.</summary>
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
