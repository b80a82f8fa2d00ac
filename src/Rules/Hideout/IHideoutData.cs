namespace Ostra;

/// <summary>
/// The hideout on show: what there is to place, and what stands where. Either the player's own or one that is being visited.
/// </summary>
public interface IHideoutData
{
    // By their ids.
    IReadOnlyDictionary<int, OwnedCharacter> OwnedCharacters { get; }
    IReadOnlyDictionary<int, OwnedFurniture> OwnedFurnitures { get; }
    IReadOnlyDictionary<int, OwnedBackground> OwnedBackgrounds { get; }
    IReadOnlyDictionary<int, OwnedAnotherCostume> OwnedAnotherCostumes { get; }

    /// <summary>What couriers do here, as far as the player has it.</summary>
    IReadOnlyDictionary<int, HideoutAction> Actions { get; }

    int CurrentLocateId { get; }

    /// <summary>Finds out what may appear at all. Comes before everything else.</summary>
    void Initialize();

    /// <summary>Looks anew at what there is to place.</summary>
    void BuildOwnedElements();

    LayoutedCharacter? FindPlacedCharacter(int locateId, int resourceId);
    LayoutedAnotherCostume? FindPlacedAnotherCostume(int locateId, int resourceId);
    IEnumerable<LayoutedCharacter> GetPlacedCharacters(int locateId);
    IEnumerable<LayoutedFurniture> GetPlacedFurnitures(int locateId);
    LayoutedBackground? GetPlacedBackground(int locateId);
    IEnumerable<LayoutedAnotherCostume> GetPlacedAnotherCostumes(int locateId);

    /// <summary>Every action that nobody who is missing takes part in, whoever the player has.</summary>
    HideoutAction[] GetUnlockedActions();
    LayoutLimits GetLayoutCountLimits();

    /// <summary>Stores which of them the player has seen in the lists.</summary>
    void UpdateCognized(IReadOnlyList<OwnedResource> resources);

    /// <summary>Stores which of them the player has seen happen.</summary>
    void UpdateKnownActions(IReadOnlyList<HideoutAction> actions);

    /// <summary>The current location then holds exactly this.</summary>
    void SaveLocationLayout(IReadOnlyList<LayoutedCharacter> characters, IReadOnlyList<LayoutedFurniture> furnitures,
        IReadOnlyList<LayoutedAnotherCostume> anotherCostumes, LayoutedBackground background);
}

/// <summary>How many may stand in one room; below 1 there is no limit.</summary>
/// <param name="MaxCharacters">In whatever clothes.</param>
public sealed record LayoutLimits(int MaxCharacters, int MaxFurnitures)
{
    public static LayoutLimits Current =>
        new(CommonConstants.GetInt("hideout_max_character_layout_count", 10),
            CommonConstants.GetInt("hideout_max_furniture_layout_count", -1));
}
