namespace Ostra.Nuts.InGame.SortPuzzle;

/// <summary>One nut went from one bolt to another.</summary>
public readonly record struct PieceMoveRecord(PieceModel Piece, PieceContainerModel From, PieceContainerModel To);

/// <summary>What a tap did to a lifted nut: it goes to a bolt, and equal ones follow it, or back to where it came from.</summary>
public sealed record PutResult(PieceContainerModel Source, PieceContainerModel Target, IReadOnlyList<PieceModel> Pieces)
{
    public bool IsMove => Source != Target;
}

/// <summary>
/// The rules of the nut puzzle and one play of a stage. The player lifts the top nut of a bolt and puts it onto an equal one or an
/// empty bolt; equal nuts below it follow. It is solved when every bolt is empty or full of one colour.
/// </summary>
public sealed class SortPuzzleState
{
    readonly Stack<(int Step, PieceMoveRecord Move)> _undo = new();
    readonly PieceModel[][] _initialLayout;
    readonly ReactiveProperty<int> _moveCount = new();
    readonly bool _hidesPieces, _resetsAddContainer;
    int _step;

    /// <param name="resetsAddContainer">Whether starting over removes the extra bolt.</param>
    public SortPuzzleState(NutsStageData stage, bool resetsAddContainer)
    {
        _hidesPieces = stage.HideGimmick;
        _resetsAddContainer = resetsAddContainer;
        var counts = stage.Layout.SelectMany(row => row).Where(color => color != 0).CountBy(color => color).ToArray();
        Containers = [.. stage.Placements.Select(ContainerOf)];
        foreach (var (container, row) in Containers.Zip(stage.Layout))
            container.ReplacePieces(row.Where(color => color != 0).Select(color => new PieceModel(color)));
        _initialLayout = [.. Containers.Select(container => container.Pieces.ToArray())];
        AddContainer = stage.Placements.Any(place => place.IsAddContainer) ? Containers[^1] : null;
        HideLowerPieces(animate: false);

        PieceContainerModel ContainerOf(ContainerPlacement place)
        {
            var capacity = place.IsAddContainer ? 0 : place.PieceCount;
            var matchColors = counts.Where(count => count.Value == place.PieceCount).Select(count => count.Key);
            return new(capacity, place.PieceCount, place.ClearType, [.. matchColors]);
        }
    }

    /// <summary>All bolts. The extra one comes last, and has a capacity of 0 until it is added.</summary>
    public IReadOnlyList<PieceContainerModel> Containers { get; }
    public IEnumerable<PieceContainerModel> ActiveContainers => Containers.Where(container => container.Capacity > 0);
    public PieceContainerModel? AddContainer { get; }
    public int AddedSlotCount => AddContainer?.Capacity ?? 0;
    public bool IsAddContainerMaxed => AddContainer is null || AddContainer.Capacity >= AddContainer.ClearLength;

    /// <summary>The nut that the player has lifted. It is on no bolt meanwhile.</summary>
    public PieceModel? SelectedPiece { get; private set; }
    public PieceContainerModel? SelectedContainer { get; private set; }
    public bool HasSelection => SelectedPiece is not null;

    /// <summary>How many nuts were moved, without the moves that were taken back.</summary>
    public ReadOnlyReactiveProperty<int> MoveCount => _moveCount;
    public bool IsSolved => !HasSelection && ActiveContainers.All(container => container.Pieces.Count == 0 || container.IsComplete);

    /// <summary>Whether no useful move is left.</summary>
    public bool IsStuck => !HasSelection && !IsSolved && !ActiveContainers.Any(HasUsefulMove);

    bool HasUsefulMove(PieceContainerModel source)
    {
        return source is { IsComplete: false, Top: { } top } && ActiveContainers.Any(target => IsUseful(top, target));

        bool IsUseful(PieceModel piece, PieceContainerModel target)
        {
            if (target == source || !CanPut(piece, target)) return false;
            return target.Pieces.Count > 0 || BenefitsFrom(source, target, piece.ColorId);
        }
    }

    /// <summary>
    /// Whether it helps to move nuts to an empty bolt. If their own bolt has only one
    /// colour, it doesn't, unless that colour can be completed only on the empty one.
    /// </summary>
    static bool BenefitsFrom(PieceContainerModel source, PieceContainerModel empty, int color)
    {
        var hasOtherColors = source.Pieces.Any(piece => piece.IsHidden || piece.ColorId != color);
        return hasOtherColors || empty.CanComplete(color) && !source.CanComplete(color);
    }

    /// <summary>Lifts the top nut. Returns null if the bolt is empty or complete, or if a nut is lifted already.</summary>
    public PieceModel? PickTop(PieceContainerModel container)
    {
        if (HasSelection || container.IsComplete) return null;
        if (container.Pop() is not { } piece) return null;
        SelectedPiece = piece;
        SelectedContainer = container;
        return piece;
    }

    public static bool CanPut(PieceModel piece, PieceContainerModel container)
    {
        if (container.IsFull) return false;
        return container.Top is not { } top || !top.IsHidden && top.ColorId == piece.ColorId;
    }

    /// <summary>Puts the lifted nut down: on this bolt if it takes it, else where it was.</summary>
    public PutResult PutSelected(PieceContainerModel tapped)
    {
        if (SelectedPiece is not { } piece || SelectedContainer is not { } source) throw new InvalidOperationException("no nut is lifted");
        var target = tapped != source && CanPut(piece, tapped) ? tapped : source;
        List<PieceModel> pieces = [piece];
        SelectedPiece = null;
        target.Push(piece);
        if (target == source) return new(source, target, pieces);
        _step++;
        Record(piece);
        while (source.Top is { IsHidden: false } next && next.ColorId == piece.ColorId && !target.IsFull)
        {
            source.Pop();
            target.Push(next);
            pieces.Add(next);
            Record(next);
        }
        RevealTopPieces();
        return new(source, target, pieces);

        void Record(PieceModel moved)
        {
            _undo.Push((_step, new(moved, source, target)));
            _moveCount.Value++;
        }
    }

    /// <summary>Puts the lifted nut back without counting a move, and returns its bolt.</summary>
    public PieceContainerModel? ReturnSelection()
    {
        if (SelectedPiece is not { } piece) return null;
        SelectedPiece = null;
        SelectedContainer!.Restore(piece);
        return SelectedContainer;
    }

    /// <summary>Takes the latest move back, with all nuts of the same colour that moved along. Nuts that it revealed stay visible.</summary>
    /// <returns>The bolts that look different now.</returns>
    public IReadOnlyCollection<PieceContainerModel> Revert()
    {
        if (_undo.Count == 0) return [];
        HashSet<PieceContainerModel> touched = [];
        if (ReturnSelection() is { } source) touched.Add(source);
        while (_undo.TryPeek(out var last) && last.Step == _step)
        {
            var (piece, from, to) = _undo.Pop().Move;
            to.Remove(piece);
            from.Restore(piece);
            touched.UnionWith([from, to]);
            _moveCount.Value--;
        }
        _step--;
        RevealTopPieces();
        return touched;
    }

    /// <summary>Adds a place to the extra bolt.</summary>
    public void AddSlot()
    {
        if (!IsAddContainerMaxed) AddContainer!.SetCapacity(AddedSlotCount + 1);
    }

    public void ResetToInitialLayout()
    {
        _undo.Clear();
        _step = 0;
        SelectedPiece = null;
        foreach (var (container, pieces) in Containers.Zip(_initialLayout)) container.ReplacePieces(pieces);
        if (_resetsAddContainer) AddContainer?.SetCapacity(0);
        HideLowerPieces(animate: true);
        RevealTopPieces();
        _moveCount.Value = 0;
    }

    void HideLowerPieces(bool animate)
    {
        if (!_hidesPieces) return;
        foreach (var container in ActiveContainers)
            foreach (var piece in container.Pieces) piece.SetHidden(piece != container.Top, animate);
    }

    /// <summary>Reveals nuts that have come to the top, with those of the same colour right below them.</summary>
    void RevealTopPieces()
    {
        foreach (var container in ActiveContainers)
        {
            if (container.Top is not { IsHidden: true } top) continue;
            foreach (var piece in container.Pieces.Reverse().TakeWhile(piece => piece.IsHidden && piece.ColorId == top.ColorId))
                piece.SetHidden(false, animate: true);
        }
    }
}
