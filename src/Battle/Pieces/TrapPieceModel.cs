namespace Ostra.InGame;

/// <summary>
/// An obstacle on a cell. It takes one hit a pass, from effects that reach it and mostly also from pieces removed beside it,
/// and goes when its strength is used up. A chain on it takes the hits in its place.
/// </summary>
public abstract class TrapPieceModel(PieceType type, BoardCell cell, int strength, bool playSpawn)
    : PieceModel(PieceColor.None, type, cell, playSpawn: playSpawn)
{
    readonly HashSet<int> _damageCausePieceIds = [];
    Watched<int> _currentViewStrength = new(strength);
    bool _isDamagedThisTurn;

    public int CurrentStrength { get; private set; } = strength;
    /// <summary>The strength shown. It follows <see cref="CurrentStrength"/> when the kill animation of the piece that hit the trap begins.</summary>
    public ReadOnlyReactiveProperty<int> CurrentViewStrength => _currentViewStrength.Stream;

    public override bool CanMove => false;
    public override bool CanDelete => CurrentStrength < 1 && !IsDeleteBlocked;
    public override void SetStrength(int strength) => CurrentStrength = strength;

    protected void Strengthen()
    {
        CurrentStrength++;
        _currentViewStrength.Value++;
    }

    /// <summary>The rules for this kind of trap, in addition to those of <see cref="TakesDamageFrom"/> for all.</summary>
    protected abstract bool CanBeDamagedBy(IPieceModel source, bool fromNeighbour);

    protected bool TakesDamageFrom(IPieceModel? source, bool fromNeighbour = false)
    {
        if (_isDamagedThisTurn || source is null) return false;
        return !InGameConst.TrapPieceTypes.Contains(source.Type) && CanBeDamagedBy(source, fromNeighbour);
    }

    /// <summary>Whether a piece does no damage itself because it was triggered. Skill pieces do damage even then.</summary>
    protected static bool WasTriggered(IPieceModel source) => source is PieceModel { IsTriggered: true } and not SkillPieceModel;

    protected virtual bool ApplyDamage(IPieceModel source)
    {
        CurrentStrength--;
        _damageCausePieceIds.Add(source.Id);
        NoteHit();
        if (CurrentStrength >= 1) return false;
        AddHit(new HitRecord(source, HitKind.None, 0));
        JoinTargetsOfFire(source);
        return true;
    }

    protected void NoteHit()
    {
        _isDamagedThisTurn = true;
        NotifyHit();
    }

    protected virtual void JoinTargetsOfFire(IPieceModel source)
    {
        if (InGameConst.FirePieceTypes.Contains(source.Type) && source is PieceModel piece) piece.AddTarget(this);
    }

    public override bool TryDelete(bool force)
    {
        var isHit = force || HitCount > 0;
        var isProtected = IsDeleteBlocked && IsProtectedByChain;
        if (isHit && !isProtected)
        {
            var hit = PrimaryHit();
            if (TakesDamageFrom(hit.Source))
            {
                ApplyDamage(hit.Source!);
                DeleteDelay = hit.Delay;
            }
        }
        return DeleteIfHit(force);
    }

    protected virtual bool IsProtectedByChain => true;

    public override bool TakeNeighbourHit(PieceModel neighbour)
    {
        if (IsDeleteBlocked || WasHitByLineOrBlock(neighbour)) return false;
        return TakesDamageFrom(neighbour, fromNeighbour: true) && ApplyDamage(neighbour);
    }

    /// <summary>
    /// Whether a kick or punch has hit this neighbour. Its removal then doesn't damage the trap: kicks and punches must hit the trap itself.
    /// </summary>
    internal static bool WasHitByLineOrBlock(PieceModel neighbour)
    {
        foreach (var hit in neighbour.Hits)
            if (hit.Source is { } source && IsKickOrPunch(source)) return true;
        return false;
    }

    internal static bool IsKickOrPunch(IPieceModel piece) =>
        InGameConst.KickPieceTypes.Contains(piece.Type) || InGameConst.PunchPieceTypes.Contains(piece.Type);

    public override void OnPieceDeleted(IPieceModel source)
    {
        base.OnPieceDeleted(source);
        if (_damageCausePieceIds.Remove(source.Id)) _currentViewStrength.Value--;
    }

    public override void ResetPass()
    {
        _isDamagedThisTurn = false;
        DeleteDelay = 0;
        base.ResetPass();
    }
}
