namespace Ostra.InGame;

/// <summary>This part: how a piece is hit and deleted.</summary>
public partial class PieceModel
{
    readonly List<HitRecord> _hits = [];
    List<PieceModel>? _targets;

    /// <summary>The hits of this pass, in the order received.</summary>
    public IReadOnlyList<HitRecord> Hits => _hits;
    public int HitCount => _hits.Count;
    /// <summary>The source of the hit that counted in the last attempt to delete the piece.</summary>
    public IPieceModel? DeletedBy { get; private set; }
    public PieceType DeletedByType => DeletedBy?.Type ?? PieceType.None;
    public int DeleteDelay { get; protected set; }

    public IReadOnlyList<PieceModel> Targets => _targets ?? (IReadOnlyList<PieceModel>)[];
    IReadOnlyList<IPieceModel> IPieceModel.Targets => Targets;
    public int TargetCount => _targets?.Count ?? 0;

    /// <summary>
    /// Whether the piece is removed without a match or hit: because it was tapped, fired by the move bonus or
    /// combined with another one, or because it has the remaining skills of a skill piece. Never becomes false again.
    /// </summary>
    public bool IsTriggered { get; private set; }
    /// <summary>Whether another piece has taken over the effect of this one.</summary>
    public bool IsEffectCancelled { get; private set; }
    public bool IsDeleted { get; private set; }
    /// <summary>Whether the piece was removed without a hit. Such removals don't count as the player's, except for clovers at their exit.</summary>
    public bool IsForceDeleted { get; private set; }
    /// <summary>Whether the kill animation waits for a trail or a skill to arrive.</summary>
    public bool IsWaitingEffect { get; private set; }
    public bool IsViewRemoved { get; private set; }

    public virtual void SetWaitingEffect(bool isWaiting) => IsWaitingEffect = isWaiting;
    public void MarkViewRemoved() => IsViewRemoved = true;

    public void Trigger(bool withEffect)
    {
        IsTriggered = true;
        IsEffectCancelled = !withEffect;
    }

    public virtual void AddHit(IPieceModel? source, int delay) =>
        _hits.Add(new(source, IsEffectCancelled ? HitKind.None : InGameConst.ToHitKind(source?.Type ?? PieceType.None), delay));

    protected void AddHit(HitRecord hit) => _hits.Add(hit);

    internal void AddTarget(PieceModel piece)
    {
        _targets ??= [];
        if (!_targets.Contains(piece)) _targets.Add(piece);
    }

    /// <summary>
    /// Deletes the piece if it was hit and isn't protected, for example by a chain. With <paramref name="force"/>, no hit
    /// is needed, but a protected piece still stays. In both cases, its statuses (such as the chain) take the hit.
    /// </summary>
    public virtual bool TryDelete(bool force) => DeleteIfHit(force);

    protected bool DeleteIfHit(bool force)
    {
        // A piece that a skill has changed and that was also hit in the same pass doesn't count as removed by the player, whichever came first.
        IsForceDeleted = force || IsDeleted && IsForceDeleted;
        return (force || _hits.Count > 0) && TakeHit(force, CanDelete);
    }

    protected bool TakeHit(bool force, bool canDelete)
    {
        var hit = PrimaryHit();
        DeletedBy = hit.Source;
        // Checked before the hit: even a chain that it breaks still protects the piece from it.
        var isBlocked = IsDeleteBlocked;
        HitStatuses(force);
        if (isBlocked || IsDeleted || !canDelete) return false;
        Delete(hit);
        return true;
    }

    void HitStatuses(bool force)
    {
        if (!HasStatuses) return;
        foreach (var status in _statuses!) status.TryDelete(DeletedBy, force);
    }

    void Delete(HitRecord hit)
    {
        IsDeleted = true;
        if (DeletedBy is { } source)
        {
            var isSkill = InGameConst.CharaSkillPieceTypes.Contains(source.Type);
            IsWaitingEffect = isSkill || InGameConst.FirePieceTypes.Contains(source.Type);
            if (isSkill && source is PieceModel skillPiece) skillPiece.AddTarget(this);
        }
        DeleteDelay = hit.Delay;
        _deleted?.OnNext(hit.Kind);
    }

    /// <summary>The hit that deletes the piece, and whose effect its view waits for; a hit without source goes first.</summary>
    protected HitRecord PrimaryHit()
    {
        var best = default(HitRecord);
        var bestPriority = int.MaxValue;
        var hasBest = false;
        foreach (var hit in _hits)
        {
            var priority = hit.Source is null ? 0 : HitPriority(hit.Source.Type);
            if (hasBest && priority >= bestPriority || IsSetOffByThis(hit.Source)) continue;
            best = hit;
            bestPriority = priority;
            hasBest = true;
        }
        return best;
    }

    /// <summary>
    /// Special pieces set one another off, and one of the last may hit the first again. The first must not wait for it:
    /// each would wait for the next all the way round.
    /// </summary>
    bool IsSetOffByThis(IPieceModel? source)
    {
        for (; source is { Hits.Count: > 0 }; source = source.Hits[0].Source)
            if (source == this) return true;
        return false;
    }

    static int HitPriority(PieceType source) => source switch
    {
        PieceType.Fire or PieceType.FireCharaSkill or PieceType.FireFire => 1,
        PieceType.CharaSkill => 2,
        PieceType.PunchKick or PieceType.FirePunch or PieceType.FireKick => 5,
        PieceType.KickHorizontal or PieceType.KickVertical or PieceType.KickKick => 8,
        PieceType.Punch => 10,
        _ => int.MaxValue,
    };

    /// <summary>Called when a piece beside this one was deleted. Returns true if that has used up the strength of this piece.</summary>
    public virtual bool TakeNeighbourHit(PieceModel neighbour)
    {
        if (HasStatuses)
            foreach (var status in _statuses!) status.TakeNeighbourHit(neighbour);
        if (CoverCount > 0)
        {
            CoverCount--;
            (_coverHitIds ??= []).Add(neighbour.Id);
        }
        return false;
    }

    /// <summary>The kill animation of <paramref name="source"/> has begun: the damage that it has done here is shown from now on.</summary>
    public virtual void OnPieceDeleted(IPieceModel source)
    {
        if (HasStatuses)
        {
            foreach (var status in _statuses!) status.OnPieceDeleted(source.Id);
            RemoveBrokenStatuses();
        }
        if (_coverHitIds?.Remove(source.Id) == true) _coverCount.Value--;
    }

    /// <summary>All animations of a removal are over: the statuses now show their real strength.</summary>
    public void SyncStatuses()
    {
        if (!HasStatuses) return;
        foreach (var status in _statuses!) status.SyncViewStrength();
        RemoveBrokenStatuses();
    }

    void RemoveBrokenStatuses()
    {
        for (var i = _statuses!.Count - 1; i >= 0; i--)
            if (_statuses[i].IsDeletedView) _statuses.RemoveAt(i);
    }

    /// <summary>Resets everything that is recorded for one pass.</summary>
    public virtual void ResetPass()
    {
        _hits.Clear();
        ReachedCells = [];
        if (MergedPieces.Count > 0) MergedPieces = [];
        if (HasStatuses)
            foreach (var status in _statuses!) status.ResetPass();
        IsDeleted = false;
    }

    public virtual void Vanish()
    {
        IsForceDeleted = true;
        IsDeleted = true;
        _vanished?.OnNext(HitKind.None);
    }

    public void BeginKillAnimation()
    {
        State = PieceState.PlayingKillAnimation;
        if (!IsEffectCancelled) _killStarted?.OnNext(Unit.Default);
    }

    public virtual void FinishDelete() => State = PieceState.Delete;

    /// <summary>
    /// Whether the view can start the kill animation. If another piece has deleted this one, the animation of a piece that hit it
    /// must have begun. This doesn't apply if the other piece is a spark, or was itself deleted by this one.
    /// </summary>
    public bool CanStartKill
    {
        get
        {
            if (DeletedBy is null || InGameConst.FirePieceTypes.Contains(DeletedBy.Type) || DeletedBy.DeletedBy == this) return true;
            foreach (var hit in _hits)
                if (hit.Source is null or { State: PieceState.PlayingKillAnimation or PieceState.Delete }) return true;
            return false;
        }
    }

    /// <summary>Whether fewer than three of the pieces that this one has deleted are still visible.</summary>
    public bool AreTargetsNearlyDone
    {
        get
        {
            if (_targets is null) return true;
            var left = 0;
            foreach (var target in _targets)
                if (target is { IsDeleted: true, IsViewRemoved: false }) left++;
            return left < 3;
        }
    }

    protected void NotifyHit() => EventBus.Instance.Publish(new TrapHitMessage(Type));
}
