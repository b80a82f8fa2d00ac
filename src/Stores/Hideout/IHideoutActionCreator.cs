namespace Ostra.Stores;

/// <summary>
/// The actions of the hideout's views. When a synchronous method returns, the store has
/// handled the action. In another player's hideout, the methods for furnishing do nothing.
/// </summary>
public interface IHideoutActionCreator
{
    void InitializeHideout(CellIndex gridSize, string groundGroupId);
    void AddCellGroups(CellGroup[] cellGroups);
    void RemoveCellGroups(CellGroup[] cellGroups);
    void PlaceElement(ILayoutElementView element);
    void RemoveElement(ILayoutElementView element);
    void LoadLayout(bool isUseDefault);
    void ChangeBackground(int resourceId);

    // Furnishing

    void RecognizeResources(IReadOnlyDictionary<HideoutResourceCategory, IReadOnlyList<int>> resourceIds) { }
    void CheckPlacement(ILayoutElementView element) { }
    void FocusElement(ILayoutElementView element) { }
    void CheckStaging(OwnedLayoutElement ownedElement) { }
    void StageElement(ILayoutElementView element) { }
    void UnstageElement(ILayoutElementView element) { }
    Task SaveLayoutAsync(CancellationToken cancellation) => Task.CompletedTask;

    // The player's several hideouts

    void MigrateLocations() { }
    void SetHomeLocation(int locationId) { }
    LocationNameValidation ValidateLocationName(string name) => LocationNameValidation.Success;
    void RenameLocation(int locationId, string name) { }
    Task PublishLocationAsync(int locationId, CancellationToken cancellation) => Task.CompletedTask;
}
