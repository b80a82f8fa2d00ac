using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>Something that an enemy wants, and how much of it is left. Collected pieces fly here from the board.</summary>
public sealed class TargetPieceView : Component
{
    const string DoneSprite = "ui/target-done";

    Image _targetImage = null!, _plate = null!;
    Text _targetCount = null!;
    [States("Hit", "Clear")]
    ClipPlayer _animation = null!;
    PuzzleView _puzzleView = null!;
    StageTargetModel? _model;
    int _shownCount, _flyingCount;

    public void Bind(StageTargetModel model)
    {
        if (_model is not null) return;
        _model = model;
        Node.Active = true;
        if (ResourceLoader.LoadPieceThumbSprite(new(model.Color, model.Type), model.GimmickType, model.PieceStatusType) is { } sprite)
            _targetImage.Sprite = sprite;
        UpdateCount(model.Remaining.CurrentValue);
        model.CountedAt.Subscribe(position => Collect(model.GimmickType == GimmickType.Paint ? TargetAddKind.Paint : TargetAddKind.None,
            position)).AddTo(this);
        model.CountAdded.Subscribe(added => Collect(added.Kind, added.Position,
            () => EventBus.Instance.Publish(new SkillRangeVisibleMessage(false)))).AddTo(this);
        model.Increased.Subscribe(_ => UpdateCount(model.Remaining.CurrentValue)).AddTo(this);
    }

    void UpdateCount(int count)
    {
        _shownCount = count;
        _targetCount.Value = Math.Max(0, count).ToString();
        _targetImage.Color = Color.White.WithAlpha(count < 1 ? .5f : 1);
        _animation.Play(count < 1 ? "Clear" : "Hit");
        if (count > 0) return;
        _plate.Sprite = Assets.Load<Sprite>(DoneSprite);
        BattleSound.Play("SE", SoundCatalogue.Se.PuzzleEnemyCheck);
    }

    void Collect(TargetAddKind kind, Vector2 from, Action? onArrive = null)
    {
        var model = _model!;
        var count = model.Remaining.CurrentValue;
        var to = _puzzleView.UiToBoardWorldPosition(_targetImage.Place.Position);
        var path = kind == TargetAddKind.Clover ? InGameResourcePaths.DropFallCloverShot : InGameResourcePaths.TargetCollect;
        if (ResourceLoader.LoadTemplate(path)?.Create<PieceMoveEffectView>(_puzzleView.Node) is not { } piece)
        {
            Arrive();
            return;
        }
        _flyingCount++;
        piece.SetupWorldPosition(new(from, 0), _targetImage.Sprite);
        piece.PlayPieceCollectAnimation(to, () =>
        {
            // Pieces can overtake one another, but the count must never rise again. With the last one, it shows what is really left.
            count = --_flyingCount == 0 ? model.Remaining.CurrentValue : Math.Min(_shownCount, count);
            Arrive();
        });

        void Arrive()
        {
            if (!this.IsAlive()) return;
            // Makes the enemy react to the hit.
            model.ShowColor();
            Burst(kind, to);
            UpdateCount(count);
            onArrive?.Invoke();
        }
    }

    void Burst(TargetAddKind kind, Vector3 at)
    {
        var path = kind switch
        {
            TargetAddKind.TaiyakiMaker => InGameResourcePaths.KillTrapTaiyaki,
            TargetAddKind.Paint => InGameResourcePaths.KillPieceGimmickPaint,
            TargetAddKind.Clover => InGameResourcePaths.DropFallCommon,
            _ => InGameResourcePaths.KillNormal,
        };
        if (ResourceLoader.LoadTemplate(path)?.Create<PieceEffectView>(_puzzleView.Node) is not { } burst) return;
        burst.SetupWorldPosition(at, _model!.Type, _model.Color);
        burst.SetLayer(Layers.Number("PuzzleAppeal"));
        burst.Place.LocalScale *= .5f;
        burst.Play("Kill");
    }
}
