/*
 * Turns each call into an action on the shared EventBus, which HideoutCoreStore handles. The
 * publishing methods return no result, so callers such as PlacementEditor read the outcome from
 * the store right after the call. Only saving and publishing a location are asynchronous.
 * ValidateLocationName skips the bus and returns the service's answer directly.
 */
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// Publishes the actions of the player's own hideout, and then updates the badge and the score that
/// other players see. If such an update fails, it is only logged: the action itself has succeeded.
/// </summary>
public sealed class HideoutActionCreator : IHideoutActionCreator
{
    static EventBus Bus => EventBus.Instance;
    static HideoutCoreStore Store => HideoutCoreStore.Instance;

    public void InitializeHideout(CellIndex gridSize, string groundGroupId) =>
        Bus.Publish(new InitializeHideoutAction(gridSize, groundGroupId));

    public void AddCellGroups(CellGroup[] cellGroups) => Bus.Publish(new AddCellGroupsAction(cellGroups));
    public void RemoveCellGroups(CellGroup[] cellGroups) => Bus.Publish(new RemoveCellGroupsAction(cellGroups));
    public void PlaceElement(ILayoutElementView element) => Bus.Publish(new PlaceElementAction(element));
    public void RemoveElement(ILayoutElementView element) => Bus.Publish(new RemoveElementAction(element));

    public void LoadLayout(bool isUseDefault) => Bus.Publish(new LoadLayoutAction(isUseDefault));

    public void ChangeBackground(int resourceId) => Bus.Publish(new ChangeBackgroundAction(resourceId));

    /// <summary>
    /// Publishes one action per category and refreshes the badge once, after the last of them, so
    /// that it reflects all the new marks. Two categories give two actions and one refresh.
    /// </summary>
    public void RecognizeResources(IReadOnlyDictionary<HideoutResourceCategory, IReadOnlyList<int>> resourceIds)
    {
        foreach (var (category, ids) in resourceIds) Bus.Publish(new RecognizeResourcesAction(category, ids));
        Try(() => Bus.Publish(new RefreshBadgeAction(NotificationType.HasUnrecognizedHideoutResource)));
    }

    public void CheckPlacement(ILayoutElementView element) => Bus.Publish(new CheckPlacementAction(element));
    public void FocusElement(ILayoutElementView element) => Bus.Publish(new FocusElementAction(element));
    public void CheckStaging(OwnedLayoutElement ownedElement) => Bus.Publish(new CheckStagingAction(ownedElement));
    public void StageElement(ILayoutElementView element) => Bus.Publish(new StageElementAction(element));
    public void UnstageElement(ILayoutElementView element) => Bus.Publish(new UnstageElementAction(element));

    /// <summary>
    /// The location is looked at after the save. Without a current location, or with an unpublished
    /// one, no score is sent.
    /// </summary>
    public async Task SaveLayoutAsync(CancellationToken cancellation)
    {
        await Bus.PublishAsync(new SaveLayoutAction(), cancellation);
        if (Store.CurrentLocation is { IsPublished: true }) await TryAsync(() => SendScoreAsync(cancellation));
    }

    public void MigrateLocations() => Bus.Publish(new MigrateLocationsAction());
    public void SetHomeLocation(int locationId) => Bus.Publish(new SetHomeLocationAction(locationId));

    public LocationNameValidation ValidateLocationName(string name) => HideoutLocationService.ValidateName(name);
    public void RenameLocation(int locationId, string name) => Bus.Publish(new RenameLocationAction(locationId, name));

    /// <summary>
    /// Sends the score without checking IsPublished, as the location has just been published when
    /// the first await returns.
    /// </summary>
    public async Task PublishLocationAsync(int locationId, CancellationToken cancellation)
    {
        await Bus.PublishAsync(new PublishLocationAction(locationId), cancellation);
        await TryAsync(() => SendScoreAsync(cancellation));
    }

    /// <summary>
    /// The score is computed at the moment of the call, so callers must first wait for the save or
    /// the publication.
    /// </summary>
    static Task SendScoreAsync(CancellationToken cancellation) =>
        UserProfileActions.UpdateScoreAsync(StatusAPI.GetHideoutLayoutScore(), cancellation);

    static void Try(Action follow)
    {
        try
        {
            follow();
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
    }

    /// <summary>
    /// Takes a function instead of a task, so that an exception thrown while the score is computed,
    /// before there is a task to await, is caught too. A cancellation during the follow-up also
    /// ends here: it is logged, and the caller's task still completes normally.
    /// </summary>
    static async Task TryAsync(Func<Task> follow)
    {
        try
        {
            await follow();
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
    }
}
