using Ostra.InGame.Define.Parameter;
using Ostra.InGame.View.Piece;

namespace Ostra.InGame.View;

/// <summary>
/// The hit points of a boss: a gauge that follows every hit, one behind it that catches up at the end of the turn, the
/// damage, and the pieces that hurt more or not at all.
/// </summary>
public abstract class BossEnemyUIViewBase : Component
{
    const float GaugeSeconds = .1f, LateGaugeSeconds = .4f, LowHpRate = .1f;

    [States("Hide")]
    ClipPlayer _bossUIAnimation = null!;
    [States("Show", "Loop")]
    ClipPlayer _gaugeAnimation = null!;
    [States("Normal", "Critical")]
    ClipPlayer _damageAnimation = null!;
    Image _hpGaugeImage = null!, _lateHpGaugeImage = null!;
    Text _hpText = null!, _damageText = null!;
    Node _weakIconObject = null!, _voidIconObject = null!;
    List<PieceUIView> _weakPieceViews = [], _voidPieceViews = [];
    Color _lowHpColor = Color.Parse("#ff9a86"), _lateHpGaugeColor = Color.White, _lateHpGaugeRecoveryColor = Color.Parse("#b0e86c");
    PuzzleView _puzzleView = null!;

    long? _shownHp;
    Tween? _hpTween, _hpGaugeTween;

    protected EnemyModel? Enemy { get; private set; }

    public void SetActive(bool isActive) => Node.Active = isActive;

    /// <summary>Binds the gauge to the first boss that comes. Other bosses share its hit points.</summary>
    public void SetEnemy(EnemyModel enemy, EnemyView view)
    {
        if (Enemy is not null) return;
        Enemy = enemy;
        enemy.IsSelected.Skip(1).Subscribe(isOn => Node.SetLayer(isOn ? "UIAppeal" : "UI")).AddTo(this);
        ShowHp(enemy.Hp.CurrentValue);
        enemy.Damaged.Subscribe(hit => ShootAtGauge(hit, view)).AddTo(this);
        enemy.RatioDamageHp.Subscribe(hp => ShowHit(hp, PieceColor.Red, HitPosition(), view)).AddTo(this);
        // Show the defeat at once, even if shots of the last hit are still flying.
        enemy.Defeated.Where(_ => _shownHp > 0).Subscribe(_ => ShowHp(0)).AddTo(this);
        enemy.TurnEndHp.Subscribe(ShowTurnEnd).AddTo(this);
        // This effect lies on the board and thus has no icon. The text tells the player where the damage of the next turns comes from.
        BoardModel.Instance.BoardEffects.Effects.Added.Where(effect => effect.Type == BoardEffectType.TurnEndEnemyDamage)
            .Subscribe(effect => EventBus.Instance.Publish(new ShowSkillDetailMessage(new(effect.Description, SkillDetailEffectType.Up))))
            .AddTo(this);
        // TurnEndHp reports the boss's HP before the turn is quite over: couriers' effects and matches caused by moving rails can still
        // damage the boss. After the last move it reports nothing. So the gauge also catches up when the turn is over, or when the
        // player is offered more moves instead.
        BoardModel.Instance.TurnEnded.AsUnitObservable().Merge(BoardModel.Instance.ContinueOffered)
            .Subscribe(_ => CatchUp(enemy.Hp.CurrentValue)).AddTo(this);
        enemy.NormalDamageTaken.Subscribe(damage => ShowDamage("Normal", damage)).AddTo(this);
        enemy.WeakDamageTaken.Subscribe(damage => ShowDamage("Critical", damage)).AddTo(this);
        ShowPieces(_weakIconObject, _weakPieceViews, enemy.WeakPieces);
        ShowPieces(_voidIconObject, _voidPieceViews, enemy.VoidPieces);
        Bind(enemy);
    }

    protected virtual void Bind(EnemyModel enemy) { }

    protected static void ShowPieces(Node area, List<PieceUIView> views, IReadOnlyList<PieceData> pieces)
    {
        area.Active = pieces.Count > 0;
        views.Fill(pieces, (view, piece) => view.SetImage(piece.Color, piece.Type));
    }

    Vector3 HitPosition() =>
        _puzzleView.UiToBoardWorldPosition(_hpGaugeImage.Place.Position) + new Vector3(Dice.Effects.Range(-.8f, .8f), Dice.Effects.Range(-.05f, .05f), 0);

    void ShootAtGauge(EnemyDamageEvent hit, EnemyView view)
    {
        var to = HitPosition();
        var color = hit.Piece.Color;
        if (ResourceLoader.LoadTemplate(InGameResourcePaths.AttackShot)?.Create<MoveEffectView>(_puzzleView.Node) is not { } shot)
        {
            ShowHit(hit.RemainingHp, color, to, view);
            return;
        }
        var from = new Vector3(hit.PositionX, hit.PositionY, 0);
        shot.Setup(from, color);
        shot.PlayCurvesReverse(from, to, () => ShowHit(hit.RemainingHp, color, to, view));
    }

    void ShowHit(long hp, PieceColor color, Vector3 at, EnemyView view)
    {
        if (!this.IsAlive()) return;
        // Shots can overtake one another, but a hit must never raise the gauge.
        if (hp < _shownHp) ShowHp(hp);
        if (ResourceLoader.LoadTemplate("Prefab/Effect/Chara/Ef_Attack_Chara")?.Create<DamageEffectView>(_puzzleView.Node) is { } splash)
        {
            // Draw the splash on the top layer. Its camera uses the coordinates of the user interface, not those of the board.
            splash.Setup(color, _puzzleView.BoardToUiWorldPosition(at) with { Z = 1 }, useEnemyMask: false);
            splash.Node.SetLayer("TopAppeal");
            splash.Place.LocalScale = new(Dice.Effects.Range(.36f, .44f));
            splash.PlayAndDestroy(0);
        }
        view.PlayDamage(color);
    }

    protected void ShowHp(long hp)
    {
        var before = _shownHp;
        var max = Math.Max(1, Enemy!.MaxHp);
        _shownHp = hp;
        _hpTween?.Kill();
        _hpGaugeTween?.Kill();
        var rate = (float)((double)hp / max);
        if (before is not { } from)
        {
            _hpGaugeImage.Fill = rate;
            _lateHpGaugeImage.Fill = rate;
            ShowNumber(hp);
            return;
        }
        _hpTween = Tween.Value(from, hp, GaugeSeconds, ShowNumber).OnEnd(() =>
        {
            if (hp < 1) ShowDefeat();
        }).Of(Node);
        _hpGaugeTween = _hpGaugeImage.FillTo(rate, GaugeSeconds);
        ShowRate(rate, GaugeSeconds);
        _hpText.Color = rate <= LowHpRate ? _lowHpColor : Color.White;
        var look = rate <= LowHpRate ? "Loop" : "Show";
        if (look == "Show" || !_gaugeAnimation.IsPlaying(look)) _gaugeAnimation.Play(look);
    }

    protected virtual void ShowRate(float rate, float seconds) { }

    void ShowNumber(long hp) => _hpText.Value = $"{hp:N0} / {Enemy!.MaxHp:N0}";

    protected virtual void ShowTurnEnd(long hp) => CatchUp(hp);

    void CatchUp(long hp)
    {
        _hpTween?.Complete();
        var rate = (float)((double)hp / Math.Max(1, Enemy!.MaxHp));
        _lateHpGaugeImage.Color = _lateHpGaugeImage.Fill < rate ? _lateHpGaugeRecoveryColor : _lateHpGaugeColor;
        _lateHpGaugeImage.FillTo(rate, LateGaugeSeconds).OnEnd(() => _lateHpGaugeImage.Color = _lateHpGaugeColor);
    }

    void ShowDamage(string state, long damage)
    {
        if (damage < 1) return;
        _damageText.Value = $"{damage:N0}";
        _damageAnimation.Play(state);
    }

    void ShowDefeat()
    {
        _lateHpGaugeImage.FillTo(0, GaugeSeconds);
        Later.Call(GaugeSeconds, () => _bossUIAnimation.Play("Hide"), Node);
    }
}
