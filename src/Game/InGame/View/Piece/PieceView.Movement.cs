using Shared.Audio;

namespace Ostra.InGame.View.Piece;

/// <summary>This part: how a piece changes places, bounces back, falls and is pushed.</summary>
public partial class PieceView
{
    const Ease MoveEase = Ease.InQuad;
    const float MoveDuration = .1f, LandingJumpDuration = .1f, SideFallSpeedRate = 1.2f;
    /// <summary>The duration that each step of a fall is created with. The sequence's speed then adapts it to the distance.</summary>
    const float StepDuration = .188f;
    const float LandingLift = .04f, WarpLift = .5f;

    Sequence? _fallSequence;

    /// <summary>The node that the piece moves to once it has fallen into the field. Null if it is there already.</summary>
    public Node? Home { get; set; }

    void OnCellChanged(BoardCell cell)
    {
        if (Board.BoardState.CurrentValue == PieceState.Switch) MoveToCell(cell);
    }

    protected virtual void MoveToCell(BoardCell cell)
    {
        IsMoving = true;
        Node.Move(BoardSpace.At(cell), MoveDuration).Ease(MoveEase).OnEnd(() => CompleteMove());
    }

    protected void CompleteMove(bool hasLanded = false)
    {
        var rest = GetIdleStateName();
        var showsLanding = hasLanded && rest == "Idle" && _anim["Land"] is not null;
        PlayState(showsLanding ? "Land" : rest);
        IsMoving = IsDeleting = false;
        SetSortingRaised(false);
        if (Home is not { } home) return;
        Node.MoveTo(home);
        Home = null;
    }

    /// <summary>Makes the board stop waiting for this piece. A movement that is still running goes on.</summary>
    public void ForceOnCompleteMove() => CompleteMove();

    void PlaySwapBounce(BoardCell cell)
    {
        var from = Place.LocalPosition;
        var to = BoardSpace.At(cell);
        if (Vector3.Distance(from, to) < 1e-5f) return;
        IsMoving = true;
        new Sequence().Then(Node.Move(to, MoveDuration).Ease(MoveEase)).Then(Node.Move(from, MoveDuration).Ease(MoveEase))
            .Of(Node).OnEnd(() =>
        {
            IsMoving = false;
            PlayState(GetIdleStateName());
        });
    }

    void PlayFall(IReadOnlyList<FallPathData> steps)
    {
        SetSortingRaised(true);
        _fallSequence?.Complete();
        var own = new List<FallPathData>();
        foreach (var step in steps)
            if (step.PieceId == PieceId) own.Add(step);
        if (own.Count == 0) return;

        var sequence = _fallSequence = new Sequence();
        sequence.Of(Node);
        foreach (var step in own)
        {
            var isLast = step == own[^1];
            sequence.Call(() => BeginStep(sequence, steps, step, isLast));
            AddStep(sequence, step);
            if (isLast) sequence.Then(Node.Jump(BoardSpace.At(step.Cell), LandingLift, LandingJumpDuration).Ease(MoveEase));
            sequence.Call(() => step.IsFinished = true);
        }
        sequence.OnEnd(() =>
        {
            BattleSound.Play(SoundCatalogue.Group.Se.PieceFall, SoundCatalogue.Se.PieceFall);
            foreach (var step in own) step.IsStarted = true;
            CompleteMove(hasLanded: true);
        });
        IsMoving = true;
        if (!Board.IsMoveBonusSkipped) return;
        sequence.Complete();
        Place.LocalPosition = BoardSpace.At(Piece.Cell);
    }

    void AddStep(Sequence sequence, FallPathData step)
    {
        var target = BoardSpace.At(step.Cell);
        switch (step.Direction)
        {
            case FallDirection.Vertical:
                sequence.Then(Node.Move(target + new Vector3(0, LandingLift, 0), StepDuration).Ease(MoveEase));
                break;
            case FallDirection.Side:
                sequence.Then(Node.Move(target, StepDuration).Ease(MoveEase));
                break;
            case FallDirection.WarpIn:
                sequence.Call(EnterWarp).Then(Node.Move(target + new Vector3(0, WarpLift, 0), StepDuration).Ease(MoveEase)).Call(LeaveBoard);
                break;
            case FallDirection.SideWarpIn:
                Place.LocalPosition = target;
                sequence.Call(EnterWarp).Then(Node.Move(target, StepDuration).Ease(MoveEase)).Call(LeaveBoard);
                break;
            case FallDirection.WarpOut:
                // The piece waits at the exit and stays invisible until this step begins.
                Place.LocalPosition = target;
                if (_imageTransform is { } image) image.Active = false;
                sequence.Call(() =>
                {
                    if (_imageTransform is { } hidden) hidden.Active = true;
                    SetSortingRaised(false);
                    PlayState("Out");
                }).Then(Node.Move(target, StepDuration).Ease(MoveEase));
                break;
        }
    }

    void EnterWarp()
    {
        PlayState("In");
        BattleSound.Play(SoundCatalogue.Group.Se.Gimmick, SoundCatalogue.Se.PuzzleGimmickWarp);
    }

    void LeaveBoard() => EventBus.Instance.Publish(new PieceEffectDeleteFinishedMessage(Piece));

    /// <summary>Begins a step of a fall. It waits for the step that must go first, and for pieces on its way that are about to burst.</summary>
    void BeginStep(Sequence sequence, IReadOnlyList<FallPathData> steps, FallPathData step, bool isLast)
    {
        var end = BoardSpace.At(step.Cell) + new Vector3(0, isLast ? LandingLift : 0, 0);
        var seconds = Vector2.Distance(Place.LocalPosition.Flat(), end.Flat()) / BoardSpace.Cell * .048f + .14f;
        sequence.Speed = StepDuration / (step.Direction == FallDirection.Side ? seconds / SideFallSpeedRate : seconds);

        var condition = step.ConditionId == 0 ? null : steps.FirstOrDefault(other => other.Id == step.ConditionId);
        var blocking = FindDeletingPiecesOnLine(BoardSpace.At(step.Cell));
        if (IsFree())
        {
            step.IsStarted = true;
            return;
        }
        sequence.Hold();
        Node.Run(async () =>
        {
            await Wait.Until(IsFree, Node.Life);
            step.IsStarted = true;
            sequence.Resume();
        });

        bool IsFree()
        {
            if (blocking is not null)
                foreach (var view in blocking)
                    if (view.IsAlive() && view.IsDeleting) return false;
            return condition is null or { IsStarted: true };
        }
    }

    List<PieceView>? FindDeletingPiecesOnLine(Vector3 target)
    {
        List<PieceView>? found = null;
        var from = Place.LocalPosition.Flat();
        var to = target.Flat();
        foreach (var view in AllPieceViews)
        {
            if (!view.IsDeleting || view == this || !view.IsAlive()) continue;
            if (Crosses(from, to, view.Place.LocalPosition.Flat())) (found ??= []).Add(view);
        }
        return found;
    }

    /// <summary>Whether the way from one point to another leads through the cell around a third.</summary>
    internal static bool Crosses(Vector2 from, Vector2 to, Vector2 cell)
    {
        // A little less than half a cell, so that a way along the edge passes by.
        const float half = BoardSpace.Cell * .48f;
        var enter = 0f;
        var leave = 1f;
        for (var axis = 0; axis < 2; axis++)
        {
            var start = from[axis] - cell[axis];
            var distance = to[axis] - from[axis];
            if (MathF.Abs(distance) < 1e-6f)
            {
                if (MathF.Abs(start) > half) return false;
                continue;
            }
            var a = (-half - start) / distance;
            var b = (half - start) / distance;
            enter = MathF.Max(enter, MathF.Min(a, b));
            leave = MathF.Min(leave, MathF.Max(a, b));
        }
        return enter <= leave;
    }

    /// <summary>Moves only the image. The piece stays on its cell.</summary>
    public void MoveForEffect(IReadOnlyList<Vector3> path, float duration, float delay) =>
        _imageTransform?.Path(path, duration).Delay(delay);
}
