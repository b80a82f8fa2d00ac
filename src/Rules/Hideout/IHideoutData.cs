namespace Ostra;

/// <summary>The hideout that is shown, with its items and their layout. It is either the player's own or one that they visit.</summary>
public interface IHideoutData
{
    // The items, by resource id.
    IReadOnlyDictionary<int, OwnedCharacter> OwnedCharacters { get; }
    IReadOnlyDictionary<int, OwnedFurniture> OwnedFurnitures { get; }
    IReadOnlyDictionary<int, OwnedBackground> OwnedBackgrounds { get; }
    IReadOnlyDictionary<int, OwnedAnotherCostume> OwnedAnotherCostumes { get; }

    /// <summary>The player's actions for couriers here, by action id.</summary>
    IReadOnlyDictionary<int, HideoutAction> Actions { get; }

    int CurrentLocateId { get; }

    /// <summary>Determines what can be shown. Must be called before everything else.</summary>
    void Initialize();

    /// <summary>Updates the items.</summary>
    void BuildOwnedElements();

    LayoutedCharacter? FindPlacedCharacter(int locateId, int resourceId);
    LayoutedAnotherCostume? FindPlacedAnotherCostume(int locateId, int resourceId);
    IEnumerable<LayoutedCharacter> GetPlacedCharacters(int locateId);
    IEnumerable<LayoutedFurniture> GetPlacedFurnitures(int locateId);
    LayoutedBackground? GetPlacedBackground(int locateId);
    IEnumerable<LayoutedAnotherCostume> GetPlacedAnotherCostumes(int locateId);

    /// <summary>Returns the player's actions, except those with couriers who aren't available yet. The player needn't own the couriers.</summary>
    HideoutAction[] GetUnlockedActions();
    LayoutLimits GetLayoutCountLimits();

    /// <summary>Stores which of these items the player has seen in the lists.</summary>
    void UpdateCognized(IReadOnlyList<OwnedResource> resources);

    /// <summary>Stores which of these actions the player has seen.</summary>
    void UpdateKnownActions(IReadOnlyList<HideoutAction> actions);

    /// <summary>Replaces the layout of the current location.</summary>
    void SaveLocationLayout(IReadOnlyList<LayoutedCharacter> characters, IReadOnlyList<LayoutedFurniture> furnitures,
        IReadOnlyList<LayoutedAnotherCostume> anotherCostumes, LayoutedBackground background);
}

/// <summary>How many couriers and pieces of furniture can be placed in a room. Below 1 there is no limit.</summary>
/// <param name="MaxCharacters">The limit for couriers, including those in other outfits.</param>
public sealed record LayoutLimits(int MaxCharacters, int MaxFurnitures)
{
    public static LayoutLimits Current =>
        new(CommonConstants.GetInt("hideout_max_character_layout_count", 10),
            CommonConstants.GetInt("hideout_max_furniture_layout_count", -1));
}
