namespace Ostra.InGame.View;

/// <summary>Shows that an enemy uses its skill: the stage is dimmed, and a boss has a cut-in before it strikes.</summary>
public partial class SkillEffectView : SimpleViewBase
{
    /// <summary>Seconds after which a skill that isn't an enemy's counts as finished, as nothing else signals its end.</summary>
    const float FinishDelay = .75f;
    /// <summary>How long a strike can be seen on the board.</summary>
    const float StrikeSeconds = .4f;

    readonly OneShotTimer _finish = new();
    FocusShade _focusBackGround = null!;
    Node _cutInArea = null!;
    bool _isPlaying;
    double _lastStrike = double.NegativeInfinity;

    public override void Setup()
    {
        var enemies = EnemySide.Current;
        enemies.SkillHit.Subscribe(_ => _lastStrike = Time.Now).AddTo(this);
        enemies.SkillStarted.Subscribe(unit => Node.Run(() => PlaySkillAsync(unit))).AddTo(this);
        enemies.SkillHit.Where(_ => !_isPlaying).Subscribe(_ => ShowFocus(false)).AddTo(this);
        enemies.BattleStart.Take(1).Subscribe(_ =>
        {
            foreach (var enemy in enemies.Enemies.CurrentValue)
                if (enemy.IsBoss) Prerender(enemy);
        }).AddTo(this);
        PartyModel.Instance.IsSkillRangeVisible.Skip(1).Subscribe(ShowFocus).AddTo(this);
    }

    protected override void OnDestroy() => _finish.Stop();

    static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    protected virtual async Task PlaySkillAsync(IBattleUnit unit)
    {
        if (!unit.Info.IsEnemy) ShowFocus(true);
        _isPlaying = true;
        Publish(new ClearHighlightsMessage());
        if (_finish.IsRunning) Finish();
        try
        {
            if (unit.Info.Kind != EnemyKind.Normal)
            {
                // The cut-in would cover the strike of the enemy before.
                while (Time.Now < _lastStrike + StrikeSeconds) await Wait.Frame(Node.Life);
                if (CreateCutIn(unit) is { } cutIn) await cutIn.Show();
            }
        }
        finally
        {
            _isPlaying = false;
            // The enemies' turn waits for these messages, even if the effects have failed. But a battle that was left must not get them.
            if (this.IsAlive())
            {
                Publish(new SkillShotStateMessage(SkillShotState.Shot));
                if (unit is EnemyModel enemy) enemy.NotifySkillEffect();
                else if (!unit.Info.IsEnemy) _finish.Start(FinishDelay, Finish);
                Publish(new SkillShotStateMessage(SkillShotState.FinishShot));
            }
        }
    }

    void Finish()
    {
        _finish.Stop();
        Publish(new SkillShotStateMessage(SkillShotState.Finish));
    }

    protected void Prerender(IBattleUnit boss) => Prerendering.Of(CreateCutIn(boss));

    StandCharacterScreenEffectView? CreateCutIn(IBattleUnit boss)
    {
        var cutIn = CutInOf(boss)?.Create<StandCharacterScreenEffectView>(_cutInArea);
        cutIn?.Setup(boss.Info.CharacterUniqId, isEnemy: true);
        return cutIn;
    }

    protected virtual Template? CutInOf(IBattleUnit boss) =>
        ResourceLoader.LoadEnemySkillCutInTemplate(boss.Info.Kind == EnemyKind.BossBig);

    void ShowFocus(bool isShown) => _focusBackGround.Show(isShown, () => Publish(new ClearHighlightsMessage()));
}
