namespace Ostra.Stores;

/// <summary>This part: loading and clearing a whole room.</summary>
public sealed partial class PlacementEditor
{
    /// <summary>Replaces the contents of the room with a stored layout.</summary>
    /// <exception cref="HideoutResourceException">The view of an element can't be created.</exception>
    public void ApplyLayout(LayoutSet layout)
    {
        ClearAll();
        Creator.ChangeBackground(layout.Background.ResourceId);
        // Furniture first, as couriers can sit on it.
        foreach (var element in layout.Furnitures) Restore(element, element.Furniture!.LayoutId, "", element.Furniture.AnchorIndex);
        foreach (var element in layout.Characters)
            Restore(element, element.Character!.LayoutId, element.Character.ParentLayoutId, element.Character.AnchorIndex);
        foreach (var element in layout.AnotherCostumes)
            Restore(element, element.AnotherCostume!.LayoutId, element.AnotherCostume.ParentLayoutId, element.AnotherCostume.AnchorIndex);
    }

    /// <summary>Creates a stored element. Skips it if the furniture that it was on no longer exists.</summary>
    void Restore(LayoutedElement stored, string layoutId, string parentLayoutId, CellIndex anchor)
    {
        if (Store.FindCellGroup(parentLayoutId == "" ? LayoutModel.GroundGroupId : parentLayoutId) is not { } group) return;
        var element = Create(new(layoutId, stored.OwnedLayoutElement), FollowUpAction.GotoTitle);
        element.MoveTo(group, anchor);
        _elements.Add(element);
        Creator.PlaceElement(element);
    }

    IEditedElement Create(LayoutElementIdentify identify, FollowUpAction followUp)
    {
        var id = identify.OwnedLayoutElement.OwnedResource.ResourceId;
        try
        {
            ExceptionSimulation.SimulateHideout(CreationErrorCode, followUp);
            return views.Create(identify, identify.Category switch
            {
                LayoutElementCategory.Chara => Store.GetCharacterPoseState(id),
                LayoutElementCategory.AnotherCostume => Store.GetCostumePoseState(id),
                _ => null,
            });
        }
        catch (Exception failure)
        {
            throw new HideoutResourceException($"{CreationErrorCode}_{identify.LayoutId}", followUp, failure);
        }
    }

    /// <summary>Removes all elements. Only the background remains.</summary>
    public void ClearAll()
    {
        PutAway();
        while (_elements.Count > 0) Destroy(_elements[^1]);
    }

    void Destroy(IEditedElement element)
    {
        if (element is IFurnitureLayoutElement furniture)
            foreach (var sitter in _elements.Where(other => furniture.IncludeGroups.Any(seat => seat.Id == other.OnGroupId)).ToArray()) Destroy(sitter);
        _elements.Remove(element);
        if (element.TempLayOuted) Creator.UnstageElement(element);
        else Creator.RemoveElement(element);
        element.Discard();
    }
}
