using Shared.Audio;

namespace Ostra.InGame.View.Piece;

/// <summary>This part: how a piece leaves the board.</summary>
public partial class PieceView
{
    const float DeleteStaggerSeconds = .1f;

    bool _isKillEffectEventReached;

    /// <summary>The "Kill" clip calls it when the burst may start.</summary>
    public void StartKillEffectAnimationEventKey() => _isKillEffectEventReached = true;

    protected virtual async Task PlayDeleteAsync()
    {
        _isKillLocked = true;
        if (Piece.State == PieceState.EffectDelete)
        {
            CompleteDelete();
            return;
        }
        var type = Piece.Type;
        IsDeleting = true;
        await WaitBeforeDeleteAsync();

        var deleter = Piece.DeletedByType;
        PlayDeleteSound(type);
        PublishVibration(deleter, type);
        PublishStageShake(type);
        var path = GetKillEffectPath(deleter, type);
        var state = GetKillStateName(type);
        if (InGameConst.FirePieceTypes.Contains(type)) await SendBeams(type, path);
        else
            foreach (var target in Piece.Targets) target.SetWaitingEffect(false);
        IsDeleting = false;
        await PlayKillAnimationAsync(Piece, path, state);
        CompleteDelete();
    }

    /// <summary>
    /// Waits until the piece may disappear, then tells the board. Matched pieces disappear at once. Pieces that an effect hits disappear
    /// one after the other, each when the effect has reached it and <see cref="PieceModel.CanStartKill"/> is true.
    /// </summary>
    protected async Task WaitBeforeDeleteAsync()
    {
        await Wait.Seconds(MathF.Max(0, DeleteStaggerSeconds * Piece.DeleteDelay), Node.Life);
        while (Piece.IsWaitingEffect) await Wait.Frame(Node.Life);
        if (Piece.DeletedBy != Piece)
            while (!Piece.CanStartKill) await Wait.Frame(Node.Life);
        EventBus.Instance.Publish(new PieceDeleteFinishedMessage(Piece));
    }

    /// <summary>Sends a beam from a fire piece to each piece that it hits. These burn when their beam arrives, and go when it ends.</summary>
    async Task SendBeams(PieceType type, string path)
    {
        var number = 0;
        var targets = Piece.Targets.ToList();
        if (type == PieceType.Fire) targets = [.. targets.OrderBy(target => target.Cell.X * target.Cell.X + target.Cell.Y * target.Cell.Y)];
        foreach (var target in targets)
        {
            var delay = type switch
            {
                PieceType.Fire => number++ * DeleteStaggerSeconds,
                PieceType.FireFire => target.Cell.X * DeleteStaggerSeconds,
                _ => 0,
            };
            var at = BoardSpace.At(target.Cell);
            var flame = CreatePieceEffect(InGameResourcePaths.KillNormalSpirit, at);
            PlayFireTrailEffect(InGameResourcePaths.KillSpecialSpiritLine, at, Place.LocalPosition, () =>
            {
                target.NotifyChanged();
                if (flame.IsAlive()) flame.PlayOnce("Wait");
            }, () =>
            {
                target.SetWaitingEffect(false);
                if (flame.IsAlive()) flame.Play("Kill");
            }, delay, Piece);
        }

        var own = Piece.TargetCount > 0 ? CreatePieceEffect(path, Place.LocalPosition) : null;
        var isOver = false;
        own?.PlayOnce("Kill_01", () =>
        {
            if (!isOver && own.IsAlive()) own.PlayOnce("Wait");
        });
        while (!Piece.AreTargetsNearlyDone) await Wait.Frame(Node.Life);
        isOver = true;
        if (own.IsAlive()) own.Play("Kill_02");
    }

    void PlayFireTrailEffect(string path, Vector3 target, Vector3 source, Action arrive, Action release, float delay, PieceModel piece)
    {
        if (CreateEffect<PieceFireTrailEffectView>(path) is not { } beam)
        {
            // The target must not wait for a beam whose effect is missing.
            release();
            return;
        }
        _effects.Add(beam);
        beam.Setup(source, _color);
        beam.Play(target, release, arrive, delay, piece);
    }

    protected virtual async Task PlayKillAnimationAsync(PieceModel piece, string effectPath, string effectState)
    {
        Node.Run(() => PlayKillEffectAsync(piece, effectPath, effectState));
        if (piece.Type != PieceType.Fire || piece.TargetCount == 0) await PlayStateAsync("Kill");
    }

    async Task PlayKillEffectAsync(PieceModel piece, string effectPath, string effectState)
    {
        if (piece.Type is PieceType.None or PieceType.Fire || piece.IsEffectCancelled) return;
        await WaitForKillEvent();
        PlayPieceEffect(piece.Type, effectPath, effectState, attachToPiece: false);
    }

    protected async Task WaitForKillEvent()
    {
        if (!HasAnimationEvents("Kill")) return;
        while (!_isKillEffectEventReached) await Wait.Frame(Node.Life);
    }

    protected virtual void CompleteDelete()
    {
        if (IsDeleted) return;
        ReportDeleted();
        _fallSequence?.Complete();
        Node.Destroy();
    }

    /// <summary>Where the piece was last seen. If it was collected, it flies to its counter from there.</summary>
    protected virtual Vector2 LastPosition => Place.Position.Flat();

    protected void ReportDeleted()
    {
        Piece.MarkViewRemoved();
        EventBus.Instance.Publish(new PieceDestroyedMessage(Piece, LastPosition));
        foreach (var effect in _effects)
            if (effect.IsAlive()) effect.Delete();
        IsDeleted = true;
        _effects.Clear();
        _onDelete.OnNext(this);
    }

    /// <summary>Removes the view after the piece has left through a warp or a rail. A copy of the piece goes on at the exit.</summary>
    protected virtual void DeleteByWarpIn()
    {
        foreach (var effect in _effects)
            if (effect.IsAlive()) effect.SimpleDelete();
        _effects.Clear();
        IsDeleted = true;
        _onDeleteWarpIn.OnNext(this);
        _fallSequence?.Complete();
        Node.Destroy();
    }

    public void ForceOnCompleteDelete()
    {
        if (!IsDeleted) CompleteDelete();
    }

    protected static string GetKillEffectPath(PieceType deleter, PieceType own) => own switch
    {
        PieceType.Normal when deleter == PieceType.Fire => InGameResourcePaths.KillNormalSpirit,
        PieceType.KickVertical or PieceType.KickHorizontal or PieceType.KickKick => InGameResourcePaths.KillSpecialKick,
        PieceType.Punch or PieceType.PunchPunchVertical or PieceType.PunchPunchHorizontal => InGameResourcePaths.KillSpecialPunch,
        PieceType.Fire or PieceType.FireKick or PieceType.FirePunch or PieceType.FireFire => InGameResourcePaths.KillSpecialSpirit,
        PieceType.PunchKick => InGameResourcePaths.KillSpecialPunchKick,
        _ => InGameResourcePaths.KillNormal,
    };

    protected static string GetKillStateName(PieceType own) => own switch
    {
        PieceType.KickVertical => "Kill_01",
        PieceType.KickHorizontal or PieceType.Fire or PieceType.FireKick or PieceType.FirePunch or PieceType.FireFire => "Kill_02",
        PieceType.KickKick => "Kill_03",
        _ => "Kill",
    };

    static void PlayDeleteSound(PieceType own)
    {
        var edition = Board.CurrentEventMaster;
        var (group, sound, other) = own switch
        {
            PieceType.KickVertical or PieceType.KickHorizontal =>
                (SoundCatalogue.Group.Se.PuzzleKick, SoundCatalogue.Se.PuzzleKick, edition?.SeKickPath),
            PieceType.Punch => (SoundCatalogue.Group.Se.PuzzlePunch, SoundCatalogue.Se.PuzzlePunch, edition?.SePunchPath),
            PieceType.Fire => (SoundCatalogue.Group.Se.PuzzleRainbow, SoundCatalogue.Se.PuzzleRainbow, edition?.SeRainbowPath),
            PieceType.PunchKick => (SoundCatalogue.Group.Se.PuzzleKick, SoundCatalogue.Se.PuzzlePunchkick, edition?.SePunchKickPath),
            PieceType.PunchPunchVertical or PieceType.PunchPunchHorizontal =>
                (SoundCatalogue.Group.Se.PuzzlePunch, SoundCatalogue.Se.PuzzleWpunch, edition?.SeWpunchPath),
            PieceType.KickKick => (SoundCatalogue.Group.Se.PuzzlePunch, SoundCatalogue.Se.PuzzleWkick, edition?.SeWkickPath),
            PieceType.FireKick => (SoundCatalogue.Group.Se.PuzzleRainbow, SoundCatalogue.Se.PuzzleRainbowkick, edition?.SeRainbowKickPath),
            PieceType.FirePunch => (SoundCatalogue.Group.Se.PuzzleRainbow, SoundCatalogue.Se.PuzzleRainbowpunch, edition?.SeRainbowPunchPath),
            _ => (SoundCatalogue.Group.Se.PieceDelete, SoundCatalogue.Se.PieceDelete, null),
        };
        BattleSound.Play(group, sound, other);
    }

    static void PublishVibration(PieceType deleter, PieceType own)
    {
        var isStrong = deleter is PieceType.KickVertical or PieceType.KickHorizontal or PieceType.Fire or PieceType.PunchKick
            or PieceType.KickKick or PieceType.FireKick or PieceType.FirePunch or PieceType.FireFire;
        var size = own switch
        {
            _ when isStrong => ShakeSize.Middle,
            PieceType.Normal or PieceType.KickVertical or PieceType.KickHorizontal or PieceType.Punch or PieceType.Fire
                or PieceType.KickKick => ShakeSize.Middle,
            PieceType.PunchKick or PieceType.PunchPunchVertical or PieceType.PunchPunchHorizontal or PieceType.FireKick
                or PieceType.FirePunch => ShakeSize.Large,
            _ => ShakeSize.None,
        };
        EventBus.Instance.Publish(new BoardShakeMessage(size));
    }

    static void PublishStageShake(PieceType own)
    {
        StageShakeSize? size = own switch
        {
            PieceType.Punch => StageShakeSize.Small,
            PieceType.PunchKick => StageShakeSize.Double,
            PieceType.PunchPunchVertical or PieceType.PunchPunchHorizontal => StageShakeSize.Large,
            _ => null,
        };
        if (size is { } shake) EventBus.Instance.Publish(new VibrateMessage(shake));
    }
}
