/*
 * Provides the ground for hideout tests: opening the hideout, hiring couriers, and building and
 * placing elements without real views. Open registers the data, the store and the action creator
 * in the Locator; the helpers then work through that action creator and read the outcome from the
 * store. Element stands for a view and holds in plain properties what the placement code asks of
 * furniture and couriers.
 */
namespace Ostra.Tests.Hideout;

/// <summary>A base for tests in the player's own hideout. It is opened as its scene does, but the views aren't shown.</summary>
public abstract class HideoutTest : OnlineTest
{
    protected static HideoutCoreStore Store => HideoutCoreStore.Instance;
    protected static IHideoutActionCreator Hideout => HideoutServices.ActionCreator;

    protected internal static void Open()
    {
        // Actions and furniture are granted before the data is initialized, and the three services
        // are registered before the action creator is first used. The layout is loaded last, after
        // the grid is set up and the locations are migrated.
        HideoutAPI.GrantMissingActions();
        HideoutAPI.GrantInitialFurniture();
        var data = new PlayerHideoutData();
        Locator.Instance.Register<IHideoutData>(data);
        Locator.Instance.Register<IHideoutStore>(Store);
        Locator.Instance.Register<IHideoutActionCreator>(new HideoutActionCreator());
        data.Initialize();
        Hideout.InitializeHideout((40, 29), LayoutModel.GroundGroupId);
        Hideout.MigrateLocations();
        Hideout.LoadLayout(false);
    }

    /// <summary>Adds couriers to the player's inventory and to the hideout.</summary>
    protected static void Hire(params int[] characters)
    {
        foreach (var id in characters)
        {
            // A character the player owns already isn't added again, but is still granted to the
            // hideout.
            if (!CharacterAPI.IsOwned(id)) CharacterAPI.AddNew(id);
            HideoutAPI.GrantHideoutCharacter(id);
        }
    }

    /// <summary>
    /// The layout id depends on the courier alone, so placing the same id again means the same
    /// courier. Furniture gets a Guid, so that two pieces of one kind stay apart.
    /// </summary>
    protected internal static Element Courier(int id, CellIndex anchor, string group = LayoutModel.GroundGroupId) =>
        new(LayoutElementCategory.Chara, id, $"1_{id}", (2, 2)) { AnchorIndex = anchor, OnGroupId = group };

    protected static Element Furniture(int id, CellIndex size, CellIndex anchor) =>
        new(LayoutElementCategory.Furniture, id, $"2_{id}_{Guid.NewGuid()}", size) { AnchorIndex = anchor };

    protected internal static T Put<T>(T element) where T : ILayoutElementView
    {
        Hideout.PlaceElement(element);
        return element;
    }

    protected static bool Fits(ILayoutElementView element)
    {
        // The check returns nothing here; its verdict is read from the store right after.
        Hideout.CheckPlacement(element);
        return Store.CheckedPlacement.CurrentValue.IsOk;
    }
}

public sealed class Element(LayoutElementCategory category, int resourceId, string layoutId, CellIndex size)
    : IEditedElement, IPoseElement, IConditionalElement, IFurnitureLayoutElement
{
    public LayoutElementCategory Category => category;
    public int ResourceId => resourceId;
    public string LayoutId => layoutId;
    public string OnGroupId { get; set; } = LayoutModel.GroundGroupId;
    public CellIndex AnchorIndex { get; set; }
    /// <summary>
    /// Cells are offsets from the anchor: a size of (4, 2) gives eight, from (0, 0) to (3, 1).
    /// </summary>
    public IReadOnlyList<CellIndex> NeedCellIndexes { get; } =
        [.. from x in Enumerable.Range(0, size.X) from y in Enumerable.Range(0, size.Y) select new CellIndex(x, y)];
    public IReadOnlyList<IActionTrigger> Conditionals { get; set; } = [];
    public CellGroup[] IncludeGroups { get; set; } = [];
    public string PoseState { get; init; } = "OnGround";
    public HideoutAction? Action { get; set; }
    public HideoutAction? FetchCurrentAction() => Action;
    public bool HasReleasedActionSet(HideoutActionType type) => type == HideoutActionType.OnFurniture;
    public bool TempLayOuted { get; set; }
    public bool IsFlat { get; init; }
    public bool IsDiscarded { get; private set; }

    public void MoveTo(CellGroup group, CellIndex anchor) => (OnGroupId, AnchorIndex) = (group.Id, anchor);
    /// <summary>
    /// Takes the element's own cell groups out of the hideout too, so nobody can be placed on the
    /// seat of a discarded sofa.
    /// </summary>
    public void Discard()
    {
        IsDiscarded = true;
        HideoutServices.ActionCreator.RemoveCellGroups(IncludeGroups);
    }

    /// <summary>Creates a scene with the couriers who stand on these cells, relative to this one.</summary>
    public SetActionTrigger Scene(string name, params (int Courier, CellIndex Place)[] partners) =>
        new(this, name, null,
        [
            new(NeedCellIndexes, LayoutId),
            .. partners.Select(partner => new SetActionCells([.. NeedCellIndexes.Select(cell => cell + partner.Place)], $"1_{partner.Courier}")),
        ]);
}
