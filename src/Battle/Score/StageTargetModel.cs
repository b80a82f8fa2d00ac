using System.Numerics;

namespace Ostra.InGame;

/// <summary>Something that a normal enemy wants collected. The enemy decides what counts; this keeps the count.</summary>
public sealed class StageTargetModel(
    int enemyNumber, int targetNumber, PieceColor color, PieceType type, int count, GimmickType gimmickType,
    PieceStatusType pieceStatusType)
{
    readonly ReactiveProperty<int> _remaining = new(count);
    readonly Subject<Vector2> _countedAt = new();
    readonly Subject<TargetAddEffect> _countAdded = new();
    readonly Subject<PieceColor> _colorShown = new();
    readonly Subject<Unit> _increased = new();

    /// <summary>The owning enemy, from 1.</summary>
    public int EnemyNumber => enemyNumber;
    /// <summary>Its place among all targets of the stage: three for each enemy, from 1.</summary>
    public int TargetNumber => targetNumber;
    /// <summary>None means any colour for kicks and punches.</summary>
    public PieceColor Color => color;
    public PieceType Type => type;
    public GimmickType GimmickType => gimmickType;
    public PieceStatusType PieceStatusType => pieceStatusType;
    public ReadOnlyReactiveProperty<int> Remaining => _remaining;

    /// <summary>Where a counted piece was.</summary>
    public Observable<Vector2> CountedAt => _countedAt;
    public Observable<TargetAddEffect> CountAdded => _countAdded;
    public Observable<PieceColor> ColorShown => _colorShown;
    public Observable<Unit> Increased => _increased;

    public void CountDown(Vector2 position)
    {
        _remaining.Value--;
        EventBus.Instance.Publish(new TargetCountDownMessage());
        if (position.Length() >= 1e-5f) _countedAt.OnNext(position);
    }

    public void AddCount(int added)
    {
        _remaining.Value += added;
        _increased.OnNext(Unit.Default);
    }

    public void AddCountWithEffect(int added, TargetAddKind kind, Vector2 position)
    {
        _remaining.Value += added;
        _countAdded.OnNext(new(kind, added, position));
    }

    public void ShowColor() => _colorShown.OnNext(color);
}

public enum TargetAddKind { None, Normal, Clover, Nubbin, Paint, TaiyakiMaker }

public readonly record struct TargetAddEffect(TargetAddKind Kind, int Count, Vector2 Position);
