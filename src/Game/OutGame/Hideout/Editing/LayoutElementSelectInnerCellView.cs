using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>One thing of the lists, with how many are left to place.</summary>
public sealed class LayoutElementSelectInnerCellView : Component
{
    CommonButton _input = null!;
    Image _thumb = null!;
    Text _count = null!;
    Node _newIcon = null!, _layoutedView = null!;

    public OwnedLayoutElement Owned { get; private set; } = null!;
    public Observable<Unit> OnSelect => _input.OnClick;
    public Observable<Unit> OnSelectByLongTap => _input.OnTapLong;

    public void Setup(OwnedLayoutElement owned)
    {
        Owned = owned;
        var id = owned.OwnedResource.ResourceId;
        _thumb.Sprite = owned.Category switch
        {
            HideoutResourceCategory.Character => ResourceLoader.LoadCharacterThumb128(id),
            HideoutResourceCategory.AnotherCostume => ResourceLoader.LoadCostumeItemThumb(id),
            HideoutResourceCategory.Furniture => ResourceLoader.LoadFurnitureThumbSprite(id),
            _ => ResourceLoader.LoadHideoutBackgroundThumbSprite(id),
        };
        _newIcon.Active = !owned.OwnedResource.IsCognized;
    }

    /// <summary>Whoever is in the room already has a mark; of furniture the player sees how much is left.</summary>
    public void UpdateCount()
    {
        var isFurniture = Owned.Category == HideoutResourceCategory.Furniture;
        _count.Node.Active = isFurniture && Owned.RemainingCount > 0;
        _count.Value = $"×{Owned.RemainingCount}";
        _layoutedView.Active = Owned.RemainingCount < 1;
    }
}
