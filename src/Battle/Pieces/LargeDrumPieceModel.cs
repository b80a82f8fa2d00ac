/*
 * Keeps the strength, hits and deletion state that the four cells of a large drum share; the cells
 * forward their calls here. AddHit just records a hit, which TryDelete later turns into damage,
 * while TakeNeighbourHit does its damage at once. Damage lowers CurrentStrength immediately, but
 * the shown strength follows when OnPieceDeleted reports the source. ResetPass must run between
 * passes, or a drum that was damaged once takes no more damage.
 */
namespace Ostra.InGame;

/// <summary>
/// A drum of 2 by 2 cells. It takes three hits for each point of strength in the stage data.
/// In each pass, only one hit counts, however many of its cells are hit.
/// </summary>
public sealed class LargeDrumPieceModel : ILargePieceModel
{
    static int _nextId;

    readonly List<HitRecord> _hits = [];
    /// <summary>
    /// Ids of sources whose damage isn't shown yet. ResetPass leaves them, so a report that comes
    /// after it still counts.
    /// </summary>
    readonly HashSet<int> _damageCausePieceIds = [];
    Watched<int> _currentViewStrength;
    Watched<bool> _isFocused;
    Subject<HitKind>? _deleted;
    bool _isDamagedThisTurn, _isDeleted;

    public LargeDrumPieceModel(BoardCell cell, PieceColor color, IReadOnlyList<PieceModel> parts, int strength)
    {
        Id = _nextId++;
        Cell = cell;
        TrapColor = color;
        Parts = parts;
        // Strength 2 in the stage data gives 6 hits.
        CurrentStrength = strength * 3;
        _currentViewStrength = new(CurrentStrength);
        // Until this has run, the Drum of a cell is null and its forwarded calls would fail.
        foreach (var part in parts.OfType<LargeDrumCellPieceModel>()) part.Drum = this;
    }

    public int Id { get; }
    public PieceColor Color => TrapColor;
    public PieceColor TrapColor { get; }
    public PieceType Type => PieceType.TrapLargeDrum;
    public PieceState State { get; private set; }
    public BoardCell Cell { get; }
    public IReadOnlyList<PieceModel> Parts { get; }
    public int CurrentStrength { get; private set; }
    public ReadOnlyReactiveProperty<int> CurrentViewStrength => _currentViewStrength.Stream;
    public ReadOnlyReactiveProperty<bool> IsFocused => _isFocused.Stream;
    public Observable<HitKind> Deleted => _deleted ??= new();

    public IReadOnlyList<HitRecord> Hits => _hits;
    public IPieceModel? DeletedBy { get; private set; }
    public int DeleteDelay { get; private set; }
    public bool IsTriggered { get; private set; }
    public bool IsWaitingEffect { get; private set; }
    public bool IsViewRemoved { get; private set; }
    public bool CanDelete => CurrentStrength < 1;

    public void SetStrength(int strength) => CurrentStrength = strength;
    public void SetWaitingEffect(bool isWaiting) => IsWaitingEffect = isWaiting;
    public void MarkViewRemoved() => IsViewRemoved = true;
    public void FinishDelete() => State = PieceState.Delete;
    internal void Trigger() => IsTriggered = true;

    public void RefreshFocus()
    {
        var isFocused = false;
        foreach (var part in Parts) isFocused |= part.IsFocused.CurrentValue;
        _isFocused.Value = isFocused;
    }

    public void AddHit(IPieceModel? source, int delay) =>
        _hits.Add(new(source, IsTriggered ? HitKind.None : InGameConst.ToHitKind(source?.Type ?? PieceType.None), delay));

    public bool TryDelete(bool force)
    {
        if (!force && _hits.Count == 0) return false;
        // If no hit has a source, Find returns the default record: no damage is done, and even a
        // forced call can't delete a drum with strength left.
        var hit = _hits.Find(static hit => hit.Source is not null);
        if (TakesDamageFrom(hit.Source)) ApplyDamage(hit.Source!);
        if (_isDeleted || !CanDelete) return false;

        hit = _hits.Find(static hit => hit.Source is not null);
        DeletedBy = hit.Source;
        _isDeleted = true;
        IsWaitingEffect = DeletedBy is not null && InGameConst.CharaSkillPieceTypes.Contains(DeletedBy.Type);
        DeleteDelay = hit.Delay;
        _deleted?.OnNext(hit.Kind);
        EventBus.Instance.Publish(new RemoveLargePiecePartsMessage(Parts));
        return true;
    }

    public bool TakeNeighbourHit(PieceModel neighbour)
    {
        if (TrapPieceModel.WasHitByLineOrBlock(neighbour) || DrumPieceModel.IsKickOfOtherColor(TrapColor, neighbour)) return false;
        return TakesDamageFrom(neighbour, fromNeighbour: true) && ApplyDamage(neighbour);
    }

    bool TakesDamageFrom(IPieceModel? source, bool fromNeighbour = false)
    {
        // Limits damage to one point per pass: a second source, or the same one through another
        // cell, is turned away here.
        if (_isDamagedThisTurn || CurrentStrength < 1) return false;
        if (source is null || InGameConst.TrapPieceTypes.Contains(source.Type)) return false;
        return ColoredTrapPieceModel.CanColorDamage(TrapColor, source, fromNeighbour);
    }

    bool ApplyDamage(IPieceModel source)
    {
        CurrentStrength--;
        _damageCausePieceIds.Add(source.Id);
        _isDamagedThisTurn = true;
        EventBus.Instance.Publish(new TrapHitMessage(Type));
        if (CurrentStrength >= 1) return false;
        // When a neighbour's removal takes the strength from 1 to 0, this record lets a later
        // unforced TryDelete find a hit and a source.
        _hits.Add(new(source, HitKind.None, 0));
        return true;
    }

    public void ResetPass()
    {
        _isDamagedThisTurn = false;
        _hits.Clear();
        _isDeleted = false;
    }

    /// <summary>Called by each of the four cells. Only the first call for a source lowers the shown strength.</summary>
    public void OnPieceDeleted(IPieceModel source)
    {
        // Remove succeeds once per id, so with 6 shown, four calls for one source leave 5.
        if (_damageCausePieceIds.Remove(source.Id)) _currentViewStrength.Value--;
    }

    /// <summary>
    /// A drum deleted by a source waits until one of the pieces that hit it, not necessarily
    /// DeletedBy, has begun its kill animation. Once ResetPass has cleared the hits, there is
    /// nothing left to wait for.
    /// </summary>
    public bool CanStartKill
    {
        get
        {
            if (DeletedBy is null || _hits.Count == 0) return true;
            foreach (var hit in _hits)
                if (hit.Source is null or { State: PieceState.PlayingKillAnimation or PieceState.Delete }) return true;
            return false;
        }
    }
}
