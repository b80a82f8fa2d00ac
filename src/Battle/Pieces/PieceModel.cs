namespace Ostra.InGame;

/// <summary>
/// One piece on one cell of the board. The board moves and removes it; the piece keeps what it is, what has hit it this
/// pass and whether that deletes it, and tells its view what to show.
/// </summary>
public partial class PieceModel : IPieceModel
{
    static int _nextId;

    Watched<BoardCell> _position, _invalidSwapCell;
    Watched<bool> _isFocused, _isSuggested;
    Watched<int> _coverCount;
    bool _isSuggestionWanted;
    HashSet<int>? _coverHitIds;
    ObservableList<IPieceStatusModel>? _statuses;

    /// <param name="generatePosition">The cell where the piece enters the board or, for a copy, where the original has left it.</param>
    /// <param name="coverCount">Hits that a layer over the piece takes before the piece can move or be hit.</param>
    public PieceModel(
        PieceColor color, PieceType type, BoardCell cell,
        bool isEmpty = false, BoardCell generatePosition = default, int coverCount = 0, bool playSpawn = true)
    {
        Id = _nextId++;
        Type = type;
        Color = type == PieceType.Fire ? PieceColor.None : color;
        IsEmpty = isEmpty;
        GeneratePosition = generatePosition;
        PlaySpawn = playSpawn;
        _position = new(cell);
        _coverCount = new(coverCount);
        CoverCount = coverCount;
    }

    public int Id { get; }
    public PieceColor Color { get; }
    public PieceType Type { get; private set; }
    public PieceState State { get; private set; }
    public bool IsEmpty { get; }

    public BoardCell Cell => _position.Value;
    public ReadOnlyReactiveProperty<BoardCell> Position => _position.Stream;
    public BoardCell GeneratePosition { get; }
    /// <summary>Where the piece came from in the last swap.</summary>
    public BoardCell PreviousCell { get; private set; }
    /// <summary>Where the piece tried to go in a refused swap. Notifies of every attempt.</summary>
    public ReadOnlyReactiveProperty<BoardCell> InvalidSwapCell => _invalidSwapCell.Stream;
    /// <summary>The cell of the spark whose trail reaches this piece.</summary>
    public BoardCell EffectSourceCell { get; private set; }

    /// <summary>Seconds after which the view shows a new piece at the latest; 0 for at once.</summary>
    public float AppearDelay { get; private set; }
    public bool PlaySpawn { get; private set; }
    public bool IsTouchable { get; private set; } = true;
    public ReadOnlyReactiveProperty<bool> IsFocused => _isFocused.Stream;
    public ReadOnlyReactiveProperty<bool> IsSuggested => _isSuggested.Stream;
    /// <summary>The step by which the hint moves the piece. Zero if other pieces are to be moved to it.</summary>
    public BoardCell SuggestedStep { get; private set; }
    /// <summary>What is left of the cover. <see cref="CoverCountView"/> follows when the hit is shown.</summary>
    public int CoverCount { get; private set; }
    public ReadOnlyReactiveProperty<int> CoverCountView => _coverCount.Stream;

    public ObservableList<IPieceStatusModel> Statuses => _statuses ??= new();
    public bool HasStatuses => _statuses is { Count: > 0 };

    /// <summary>The pieces that were merged into this new special piece.</summary>
    public IReadOnlyList<PieceModel> MergedPieces { get; private set; } = [];
    public IReadOnlyList<FallPathData> FallPath { get; private set; } = [];

    public Observable<HitKind> Deleted => _deleted ??= new();
    public Observable<HitKind> Vanished => _vanished ??= new();
    public Observable<Unit> KillStarted => _killStarted ??= new();
    public Observable<Unit> Replaced => _replaced ??= new();
    /// <summary>The view reads type and colour again.</summary>
    public Observable<PieceModel> Changed => _changed ??= new();
    /// <summary>The view jumps to the cell.</summary>
    public Observable<BoardCell> SnapRequested => _snapRequested ??= new();
    public Observable<IReadOnlyList<FallPathData>> FallPathChanged => _fallPathChanged ??= new();

    Subject<HitKind>? _deleted, _vanished;
    Subject<Unit>? _killStarted, _replaced;
    Subject<PieceModel>? _changed;
    Subject<BoardCell>? _snapRequested;
    Subject<IReadOnlyList<FallPathData>>? _fallPathChanged;

    public void SetPosition(BoardCell cell) => _position.Value = cell;
    public void SetState(PieceState state) => State = state;
    public void SetType(PieceType type) => Type = type;
    public void SetPreviousCell(BoardCell cell) => PreviousCell = cell;
    public void ShowInvalidSwap(BoardCell cell) => _invalidSwapCell.Announce(cell);
    public void SetEffectSourceCell(BoardCell cell) => EffectSourceCell = cell;
    public void SetAppearDelay(float seconds) => AppearDelay = seconds;
    public void SetPlaySpawn(bool playSpawn) => PlaySpawn = playSpawn;
    public void SetTouchable(bool isTouchable) => IsTouchable = isTouchable;
    public virtual void SetFocus(bool isFocused) => _isFocused.Value = isFocused;
    public void AddStatus(IPieceStatusModel status) => Statuses.Add(status);
    public void AddMergedPieces(IReadOnlyList<PieceModel>? pieces) =>
        MergedPieces = pieces is null ? MergedPieces : [.. MergedPieces, .. pieces];

    public void SetFallPath(IReadOnlyList<FallPathData> path)
    {
        FallPath = path;
        _fallPathChanged?.OnNext(path);
    }

    /// <summary>Shows or ends the hint, after a delay in seconds of real time. If calls overlap, the last one counts.</summary>
    /// <param name="towards">The cell that the piece is to be moved to; its own when others come to it.</param>
    public void SetSuggested(bool isOn, float delay = 0, BoardCell? towards = null)
    {
        SuggestedStep = (towards ?? Cell) - Cell;
        _isSuggestionWanted = isOn;
        if (delay > 0) Later.Call(delay, () => _isSuggested.Value = _isSuggestionWanted);
        else _isSuggested.Value = isOn;
    }

    public void NotifyChanged() => _changed?.OnNext(this);
    public void NotifyReplaced() => _replaced?.OnNext(Unit.Default);
    public void RequestSnap() => _snapRequested?.OnNext(Cell);

    /// <summary>Whether this is a special piece: when it is hit, it hits others.</summary>
    public bool IsSpecial => Type is >= PieceType.KickVertical and <= PieceType.FireCharaSkill;

    public virtual bool CanMove => !IsEmpty && CoverCount < 1 && !IsMoveBlocked;
    /// <summary>Whether effects can hit the piece, and matches can contain it.</summary>
    public virtual bool CanBeTargeted => !IsEmpty && CoverCount < 1;
    public virtual bool CanDelete => !IsDeleteBlocked;
    public virtual bool IsOnRemoveCell => false;
    public virtual bool CanThicken => false;
    public virtual bool Thicken() => false;
    public virtual void SetStrength(int strength) { }

    protected bool IsMoveBlocked
    {
        get
        {
            if (!HasStatuses) return false;
            foreach (var status in _statuses!)
                if (status.BlocksMove) return true;
            return false;
        }
    }

    public bool IsDeleteBlocked
    {
        get
        {
            if (!HasStatuses) return false;
            foreach (var status in _statuses!)
                if (status.BlocksDelete) return true;
            return false;
        }
    }

    /// <summary>Creates the copy that takes this piece's place when it leaves through a warp or a rail.</summary>
    public virtual PieceModel CreateCopy(BoardCell generatePosition)
    {
        var copy = new PieceModel(Color, Type, Cell, generatePosition: generatePosition, playSpawn: false);
        if (HasStatuses)
            foreach (var status in _statuses!) status.SetPlaySpawn(false);
        return WithStatuses(copy);
    }

    protected PieceModel WithStatuses(PieceModel copy)
    {
        if (HasStatuses)
            foreach (var status in _statuses!) copy.AddStatus(status);
        return copy;
    }
}
