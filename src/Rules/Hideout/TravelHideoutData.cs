/*
 * Serves a visited hideout from its document through the same interface as the player's own.
 * Initialize chooses the background, empties the dictionaries and translates the actions, and
 * BuildOwnedElements then fills the dictionaries from the document. Placed couriers, costumes and
 * furniture are read straight from the document, so they don't depend on those two calls. Location
 * arguments are ignored, and the methods that save or list unlocked actions throw.
 */
namespace Ostra;

/// <summary>Another player's hideout, as they have published it. It can only be looked at.</summary>
public sealed class TravelHideoutData(HideoutLayoutDocument document) : IHideoutData
{
    Dictionary<int, OwnedCharacter> _characters = [];
    Dictionary<int, OwnedFurniture> _furnitures = [];
    Dictionary<int, OwnedBackground> _backgrounds = [];
    Dictionary<int, OwnedAnotherCostume> _anotherCostumes = [];
    /// <summary>
    /// May be null until Initialize puts the default background in its place.
    /// </summary>
    LayoutedBackground? _background = document.Background;

    public HideoutLayoutDocument Document { get; } = document;
    public IReadOnlyDictionary<int, OwnedCharacter> OwnedCharacters => _characters;
    public IReadOnlyDictionary<int, OwnedFurniture> OwnedFurnitures => _furnitures;
    public IReadOnlyDictionary<int, OwnedBackground> OwnedBackgrounds => _backgrounds;
    public IReadOnlyDictionary<int, OwnedAnotherCostume> OwnedAnotherCostumes => _anotherCostumes;
    public IReadOnlyDictionary<int, HideoutAction> Actions { get; } = new Dictionary<int, HideoutAction>();

    /// <summary>Always -1, as this isn't one of the player's locations.</summary>
    public int CurrentLocateId => -1;

    public void Initialize()
    {
        // Needed even if the document has a background, since the default one is also entered in
        // _backgrounds below.
        var first = LayoutSet.CreateDefault().Background.Background!;
        _background ??= first;
        // New dictionaries rather than cleared ones: a reference taken earlier from
        // OwnedCharacters keeps its old contents.
        _characters = [];
        _furnitures = [];
        _anotherCostumes = [];
        foreach (var placed in Document.Characters) placed.Owned.TranslateActions();
        foreach (var placed in Document.AnotherCostumes) placed.Owned.TranslateActions();
        // BuildOwnedElements adds the document's background, which gives two entries, or one if
        // both have the same id.
        _backgrounds = new() { [first.Owned.ResourceId] = (OwnedBackground)first.Owned };
    }

    public void BuildOwnedElements()
    {
        // The same courier may be placed twice; the last one counts.
        foreach (var placed in Document.Characters) _characters[placed.Owned.ResourceId] = placed.Owned;
        foreach (var placed in Document.Furnitures) _furnitures[placed.Owned.ResourceId] = placed.Owned;
        foreach (var placed in Document.AnotherCostumes) _anotherCostumes[placed.Owned.ResourceId] = placed.Owned;
        // The pattern skips a null background, as when Initialize hasn't run and the document has
        // none.
        if (_background?.Owned is OwnedBackground background) _backgrounds[background.ResourceId] = background;
    }

    /// <summary>
    /// Returns the first match. If a courier is placed twice, this is the first placement, while
    /// OwnedCharacters holds the element of the last.
    /// </summary>
    public LayoutedCharacter? FindPlacedCharacter(int locateId, int resourceId) =>
        Document.Characters.FirstOrDefault(placed => placed.Owned.ResourceId == resourceId);
    public LayoutedAnotherCostume? FindPlacedAnotherCostume(int locateId, int resourceId) =>
        Document.AnotherCostumes.FirstOrDefault(placed => placed.Owned.ResourceId == resourceId);
    public IEnumerable<LayoutedCharacter> GetPlacedCharacters(int locateId) => Document.Characters;
    // Seats are found by the furniture's id, and documents of other players could contain the same id twice.
    public IEnumerable<LayoutedFurniture> GetPlacedFurnitures(int locateId) => Document.Furnitures.DistinctBy(placed => placed.LayoutId);
    public LayoutedBackground? GetPlacedBackground(int locateId) => _background;
    public IEnumerable<LayoutedAnotherCostume> GetPlacedAnotherCostumes(int locateId) => Document.AnotherCostumes;
    public LayoutLimits GetLayoutCountLimits() => LayoutLimits.Current;

    /// <summary>
    /// The interface requires this and the next three methods, so callers must not reach them
    /// during a visit.
    /// </summary>
    public HideoutAction[] GetUnlockedActions() => throw OnlyAtHome();
    public void UpdateCognized(IReadOnlyList<OwnedResource> resources) => throw OnlyAtHome();
    public void UpdateKnownActions(IReadOnlyList<HideoutAction> actions) => throw OnlyAtHome();
    public void SaveLocationLayout(IReadOnlyList<LayoutedCharacter> characters, IReadOnlyList<LayoutedFurniture> furnitures,
        IReadOnlyList<LayoutedAnotherCostume> anotherCostumes, LayoutedBackground background) =>
        throw OnlyAtHome();

    /// <summary>
    /// Creates the exception without throwing it, so that the expression bodies above can throw it
    /// and need no return value.
    /// </summary>
    static InvalidOperationException OnlyAtHome() => new("Travelでは呼び出されない (not available on a visit)");
}
