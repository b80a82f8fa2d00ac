using static Ostra.HideoutResourceCategory;

namespace Ostra.Stores;

/// <summary>This part: what the player can place, and loading and saving the room.</summary>
public sealed partial class LayoutModel
{
    Dictionary<HideoutResourceCategory, IReadOnlyList<OwnedLayoutElement>> _owned = [];
    Dictionary<HideoutResourceCategory, List<PlacedElement>> _placed = [];

    public IReadOnlyDictionary<HideoutResourceCategory, IReadOnlyList<OwnedLayoutElement>> OwnedElements => _owned;
    /// <summary>All elements in the room. The background isn't included, as it occupies no cells.</summary>
    public IReadOnlyDictionary<HideoutResourceCategory, List<PlacedElement>> PlacedElements => _placed;
    public OwnedLayoutElement? Background { get; private set; }

    static IHideoutData Data => HideoutServices.LocationData;

    void LoadOwnedElements()
    {
        _owned = [];
        RefreshOwnedElements();
        _placed = new() { [Character] = [], [Furniture] = [], [AnotherCostume] = [] };
        SetBackground(_owned[HideoutResourceCategory.Background].FirstOrDefault());
    }

    /// <summary>
    /// Adds what the player has received in the meantime. Elements in the room are still subtracted from the number that can be placed.
    /// </summary>
    public void RefreshOwnedElements()
    {
        Data.BuildOwnedElements();
        _owned = new()
        {
            [Character] = Elements(Data.OwnedCharacters.Values),
            [Furniture] = Elements(Data.OwnedFurnitures.Values),
            [HideoutResourceCategory.Background] = Elements(Data.OwnedBackgrounds.Values),
            [AnotherCostume] = Elements(Data.OwnedAnotherCostumes.Values),
        };

        OwnedLayoutElement[] Elements(IEnumerable<OwnedResource> resources) => [.. resources.Select(resource =>
        {
            if (FindOwned(resource.Category, resource.ResourceId) is not { } known)
                return new OwnedLayoutElement(resource, resource.MaxPlaced);
            known.RemainingCount += resource.MaxPlaced - known.OwnedResource.MaxPlaced;
            known.OwnedResource = resource;
            return known;
        })];
    }

    public OwnedLayoutElement? FindOwned(HideoutResourceCategory category, int resourceId) =>
        _owned.GetValueOrDefault(category)?.FirstOrDefault(element => element.OwnedResource.ResourceId == resourceId);

    public void SetBackground(int resourceId) => SetBackground(FindOwned(HideoutResourceCategory.Background, resourceId));

    void SetBackground(OwnedLayoutElement? background)
    {
        if (background is null)
        {
            Log.Error("background is null");
            return;
        }
        // The lists show a background with a remaining count of 0 as the one in use.
        if (Background is not null) Background.RemainingCount = Background.OwnedResource.MaxPlaced;
        background.RemainingCount = 0;
        Background = background;
    }

    /// <summary>Returns the room as it was last saved, and applies its background. The elements are not placed yet.</summary>
    /// <param name="isUseDefault">Whether to return an empty room instead.</param>
    public LayoutSet LoadLayout(bool isUseDefault)
    {
        if (isUseDefault) return LayoutSet.CreateDefault();
        var location = Data.CurrentLocateId;
        // If the player no longer has the saved background, the current one stays.
        if (Data.GetPlacedBackground(location) is { } background) SetBackground(background.Owned.ResourceId);
        return LayoutOf(Data.GetPlacedCharacters(location), Data.GetPlacedFurnitures(location), Data.GetPlacedAnotherCostumes(location));
    }

    /// <summary>Stores what stands in the room now.</summary>
    public LayoutSet SaveLayout()
    {
        LayoutedCharacter[] characters = [.. from placed in _placed[Character]
            let pose = PoseOf(placed.View) where pose is not null
            select new LayoutedCharacter(placed.OwnedLayoutElement.Character!, placed.View.LayoutId, ParentOf(placed.View), placed.View.AnchorIndex, pose)];
        LayoutedFurniture[] furnitures = [.. _placed[Furniture]
            .Select(placed => new LayoutedFurniture(placed.OwnedLayoutElement.Furniture!, placed.View.LayoutId, placed.View.AnchorIndex))];
        LayoutedAnotherCostume[] anotherCostumes = [.. from placed in _placed[AnotherCostume]
            let pose = PoseOf(placed.View) where pose is not null
            select new LayoutedAnotherCostume(
                placed.OwnedLayoutElement.AnotherCostume!, placed.View.LayoutId, ParentOf(placed.View), placed.View.AnchorIndex, pose)];

        var layout = LayoutOf(characters, furnitures, anotherCostumes);
        Data.SaveLocationLayout(characters, furnitures, anotherCostumes, layout.Background.Background!);
        return layout;
    }

    LayoutSet LayoutOf(IEnumerable<LayoutedCharacter> characters, IEnumerable<LayoutedFurniture> furnitures,
        IEnumerable<LayoutedAnotherCostume> anotherCostumes)
    {
        var background = Background ?? throw new InvalidOperationException("background is null");
        return new(Elements(characters), Elements(furnitures), new(new LayoutedBackground(background.Background!), background),
            Elements(anotherCostumes));

        // FindOwned never returns null here: IHideoutData leaves out everything that the player doesn't own.
        LayoutedElement[] Elements(IEnumerable<LayoutedResource> resources) =>
            [.. resources.Select(resource => new LayoutedElement(resource, FindOwned(resource.Owned.Category, resource.Owned.ResourceId)!))];
    }

    static string ParentOf(ILayoutElement element) => element.OnGroupId == GroundGroupId ? "" : element.OnGroupId;

    static string? PoseOf(ILayoutElementView view)
    {
        if (view is IPoseElement courier) return courier.PoseState;
        Log.Error("invalid cast. view:" + view.LayoutId);
        return null;
    }
}
