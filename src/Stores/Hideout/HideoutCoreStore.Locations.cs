/*
 * Connects the location actions to HideoutLocationService and exposes what it knows about the
 * player's locations; RegisterActions binds these handlers together with the furnishing ones.
 */
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>This part: the player's several hideouts.</summary>
public sealed partial class HideoutCoreStore
{
    readonly HideoutLocationService _locations = new();

    public HideoutLocation? CurrentLocation => _locations.CurrentLocation;
    public IReadOnlyList<HideoutLocation> SelectableLocations => HideoutLocationService.GetSelectableLocations();
    public LocationStatus GetLocationStatus() => HideoutLocateApi.GetLocationState();

    void RegisterLocationActions(EventBus bus)
    {
        bus.Register<MigrateLocationsAction>(OnMigrate);
        bus.Register<SetHomeLocationAction>(action => _locations.SetHomeLocation(action.LocationId));
        bus.Register<RenameLocationAction>(action => _locations.Rename(action.LocationId, action.Name));
        bus.RegisterAsync<PublishLocationAction>(OnPublishAsync);
    }

    /// <summary>
    /// Does nothing unless the status asks for a migration, so callers can publish the action
    /// without checking first.
    /// </summary>
    void OnMigrate(MigrateLocationsAction action)
    {
        if (GetLocationStatus().NeedsMigration) HideoutLocationService.MigrateLocations();
    }

    async Task OnPublishAsync(PublishLocationAction action, CancellationToken cancellation)
    {
        await HideoutLocationService.PublishLocationAsync(action.LocationId, cancellation);
        // Must follow the publication: SaveLayoutAsync reads IsPublished from CurrentLocation to
        // decide whether to send the score.
        _locations.RefreshCurrentLocation();
    }
}
