/*
 * Creates one view for each bolt and nut of the model and keeps them findable by their model
 * object. Setup must run first, as it fills both dictionaries and stores the stage and state that
 * the other methods read. Placing goes from the extra bolt's look to the bolts' layout and then to
 * the nuts.
 */
namespace Ostra.Nuts.InGame.SortPuzzle.View;

/// <summary>The bolts and nuts of a stage, each in its place.</summary>
public sealed class StagePositionView : Component
{
    readonly Dictionary<PieceModel, PieceView> _pieces = [];
    readonly Dictionary<PieceContainerModel, PieceContainerView> _containers = [];
    NutsStageData _stage = null!;
    SortPuzzleState _state = null!;

    public IReadOnlyCollection<PieceContainerView> AllContainers => _containers.Values;
    public IReadOnlyCollection<PieceView> AllPieces => _pieces.Values;
    /// <summary>
    /// The extra bolt must be among the state's containers at Setup, or this lookup throws. Null if
    /// the state has no extra bolt.
    /// </summary>
    public PieceContainerView? AddedContainerView => _state.AddContainer is { } extra ? _containers[extra] : null;

    public PieceView this[PieceModel piece] => _pieces[piece];
    public PieceContainerView this[PieceContainerModel container] => _containers[container];

    public void Setup(NutsStageData stage, SortPuzzleState state)
    {
        _stage = stage;
        _state = state;
        var boltTemplate = ResourceLoader.LoadNutsPieceContainerView()!;
        var nutTemplate = ResourceLoader.LoadNutsPieceView()!;
        foreach (var container in state.Containers)
        {
            var bolt = _containers[container] = boltTemplate.Create<PieceContainerView>(Node);
            bolt.Setup(container);
            foreach (var piece in container.Pieces) (_pieces[piece] = nutTemplate.Create<PieceView>(Node)).Setup(piece);
        }
        // Comes last because it places all bolts and nuts, so their views must exist.
        ShowAddPieceContainer();
    }

    /// <summary>Shows the extra bolt with as many places as the model has given it. Without any, only its outline is shown, or nothing.</summary>
    public void ShowAddPieceContainer()
    {
        var slots = _state.AddedSlotCount;
        if (AddedContainerView is { } extra)
        {
            extra.Node.Active = slots > 0 || _stage.ShowTransparentAddContainer;
            // The outline needs a length too, so zero slots are drawn as one.
            extra.SetupContainerLength(Math.Max(1, slots));
            if (slots > 0) extra.DisableTransparentContainer();
            else extra.EnableTransparentContainer();
        }
        PlaceContainers(slots > 0 || _stage.ShowTransparentAddContainer);
    }

    void PlaceContainers(bool withExtraLayout)
    {
        // Pairs by order: the first placement goes to the first bolt created in Setup. This relies
        // on the dictionary keeping insertion order, so don't remove entries. Zip stops at the
        // shorter side.
        foreach (var (placement, bolt) in _stage.Placements.Zip(AllContainers))
        {
            bolt.Place.LocalPosition = placement.GetPosition(withExtraLayout);
            bolt.Place.LocalAngles = placement.GetRotation(withExtraLayout);
        }
        // Nuts are created under this view's node, not under a bolt, so they are placed again
        // after the bolts have moved.
        SnapPieces(_state.Containers);
    }

    /// <summary>Moves every nut to its place in the model, without an animation.</summary>
    public void SnapPieces(IEnumerable<PieceContainerModel> containers)
    {
        foreach (var container in containers)
        {
            var bolt = _containers[container];
            // Slot 0 is the lowest nut.
            foreach (var (slot, piece) in container.Pieces.Index()) _pieces[piece].SetPosition(bolt, slot);
            bolt.CheckClearEffect();
        }
    }
}
