using static Ostra.HideoutResourceCategory;

namespace Ostra.Stores;

/// <summary>This part: what there is to place, and the room as it is stored.</summary>
public sealed partial class LayoutModel
{
    Dictionary<HideoutResourceCategory, IReadOnlyList<OwnedLayoutElement>> _owned = [];
    Dictionary<HideoutResourceCategory, List<PlacedElement>> _placed = [];

    public IReadOnlyDictionary<HideoutResourceCategory, IReadOnlyList<OwnedLayoutElement>> OwnedElements => _owned;
    /// <summary>The background isn't among them: it doesn't stand anywhere.</summary>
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

    /// <summary>What the player has got since then can be placed, too. Everything else is as it was.</summary>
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
        // The lists show which one is in use.
        if (Background is not null) Background.RemainingCount = Background.OwnedResource.MaxPlaced;
        background.RemainingCount = 0;
        Background = background;
    }

    /// <summary>The room as it was last saved. Nothing is placed by that.</summary>
    /// <param name="isUseDefault">An empty room in its place.</param>
    public LayoutSet LoadLayout(bool isUseDefault)
    {
        if (isUseDefault) return LayoutSet.CreateDefault();
        var location = Data.CurrentLocateId;
        // A wall that the player doesn't have any more leaves the one that is there.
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

        // All that is placed is owned: the hideout's data leaves out the rest.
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
