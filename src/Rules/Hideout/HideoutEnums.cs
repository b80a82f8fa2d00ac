namespace Ostra;

/// <summary>What the player owns and places. Stored and uploaded as numbers.</summary>
public enum HideoutResourceCategory { Non = 0, Character = 1, Furniture = 2, Background = 3, AnotherCostume = 4 }

/// <summary>The kinds of items that can be moved in the room. The background can't, so the numbers differ from <see cref="HideoutResourceCategory"/>.</summary>
public enum LayoutElementCategory { Non = 0, Chara = 1, Furniture = 2, AnotherCostume = 3 }

/// <summary>
/// When a courier can do an action: together with other couriers (Set), on furniture, on the ground, or always.
/// Master data contains the names of the members.
/// </summary>
public enum HideoutActionType { Non = 0, Set = 1, OnFurniture = 2, OnGround = 3, Always = 4 }

public enum FurnitureSize { Non = 0, Small = 1, Medium = 2, Large = 3 }

public static class HideoutCategories
{
    public static LayoutElementCategory ToElement(this HideoutResourceCategory category) => category switch
    {
        HideoutResourceCategory.Character => LayoutElementCategory.Chara,
        HideoutResourceCategory.Furniture => LayoutElementCategory.Furniture,
        HideoutResourceCategory.AnotherCostume => LayoutElementCategory.AnotherCostume,
        _ => LayoutElementCategory.Non,
    };

    public static HideoutResourceCategory ToResource(this LayoutElementCategory category) => category switch
    {
        LayoutElementCategory.Chara => HideoutResourceCategory.Character,
        LayoutElementCategory.Furniture => HideoutResourceCategory.Furniture,
        LayoutElementCategory.AnotherCostume => HideoutResourceCategory.AnotherCostume,
        _ => HideoutResourceCategory.Non,
    };
}
