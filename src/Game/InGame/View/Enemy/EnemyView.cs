using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>
/// One enemy above the board: its figure, its skill icon and how it takes hits. The other part
/// shows its attack. The view decides nothing; it tells the models by message what has been shown.
/// </summary>
public sealed partial class EnemyView : Component
{
    const string SoundGroup = SoundCatalogue.Group.Se.Enemy;
    const float SkillDownFocusSeconds = 1, SlowMotionSpeed = .1f, SlowMotionSeconds = .275f;

    /// <summary>The area in which hits appear.</summary>
    Picture _effectArea = null!;
    [States("Show_01", "Show_02", "Hide")]
    ClipPlayer _skillAnim = null!;
    Node _warning = null!;
    /// <summary>The position of the warning at a boss, who would otherwise hide it.</summary>
    Vector3 _bossWarningPosition;

    IReadOnlyList<Node> _effectPositions = [];
    PuzzleView _puzzleView = null!;
    EnemyModel _model = null!;
    SDCharacterView? _sdCharacter;
    bool _isDead, _isDeathPlayed, _isAttacking, _isRaid, _isVoiceMuted;

    static BoardModel Board => BoardModel.Instance;

    public int Index { get; private set; }
    public bool IsFocus => Node.Layer == Piece.PieceView.FocusLayer;
    public Vector3 CenterPosition => Place.Position + Vector3.UnitY;

    /// <param name="effectPositions">Where an attack strikes the board; the third lies opposite the second, the fourth opposite the
    /// first.</param>
    public void Setup(EnemyModel model, IReadOnlyList<Node> effectPositions, PuzzleView puzzleView)
    {
        Index = model.Index;
        _model = model;
        _effectPositions = effectPositions;
        _puzzleView = puzzleView;
        _isRaid = Node.Scene.Name == SceneNames.RaidInGame;
        _isVoiceMuted = IsMuted(model.CharacterUniqId);
        CreateCharacter();
        if (model.IsBoss) _warning.Place.LocalPosition = _bossWarningPosition;

        Board.StageStarted.Subscribe(_ => ResetToIdle()).AddTo(this);
        model.SkillEffectShown.Subscribe(_ => PlayAttack()).AddTo(this);
        model.StatusChanged.Subscribe(_ => PlaySkillHitReaction()).AddTo(this);
        model.HitColor.Subscribe(PlayDamage).AddTo(this);
        // Only note the defeat here. The next call of PlayDamage plays the death animation.
        model.Defeated.Subscribe(_ => _isDead = true).AddTo(this);
        foreach (var target in model.Targets) WatchTarget(target);
        model.Targets.Added.Subscribe(WatchTarget).AddTo(this);
        model.AttackTurn.Where(_ => !model.IsDefeated).Subscribe(OnAttackTurnChanged).AddTo(this);
        model.IsSelected.Subscribe(isOn => SetAppeal(isOn || _isAttacking)).AddTo(this);
    }

    protected override void OnDestroy() => AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Bgs1);

    static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    static bool IsMuted(int characterUniqId)
    {
        var muted = InGameTextConstants.Get("dont_play_enemy_voice_chara_uniq_ids", "0");
        return muted != "0" && muted.Split(',').Any(id => int.TryParse(id, out var number) && number == characterUniqId);
    }

    void WatchTarget(StageTargetModel target) =>
        target.ColorShown.ThrottleFirst(TimeSpan.FromSeconds(.1)).Subscribe(PlayDamage).AddTo(this);

    void CreateCharacter()
    {
        if (ResourceLoader.LoadSdTemplate(_model.CharacterUniqId)?.Create<SDCharacterView>(Node) is not { } figure) return;
        _sdCharacter = figure;
        figure.SetMaskType(MaskMode.None);
        // Slow motion and the fast move bonus apply to the board, but not to enemies.
        foreach (var player in figure.Node.All<ClipPlayer>(inactive: true)) player.IgnoresGlobalSpeed = true;
        ListenToCharacter(figure);
    }

    void SetAppeal(bool isOn)
    {
        if (!_isDead) Node.SetLayer(isOn ? "PuzzleAppeal" : "Default");
    }

    // Hits

    public void PlayDamage(PieceColor color)
    {
        if (_isDead)
        {
            PlayDead(color);
            return;
        }
        if (_isAttacking) return;
        _sdCharacter?.PlayDamageAsObservable();
        PlayDamageEffects(color);
        PlayHitFeedback();
    }

    void PlayHitFeedback()
    {
        BattleSound.Play(SoundCatalogue.Group.Se.Attack, SoundCatalogue.Se.Attack, Board.CurrentEventMaster?.SeAttackPath);
        Publish(new EnemyAreaShakeMessage(EnemyAreaShakeSize.Middle));
        Publish(new BoardShakeMessage(ShakeSize.Middle));
    }

    /// <summary>Shows that a skill has weakened or delayed the enemy.</summary>
    void PlaySkillHitReaction()
    {
        _sdCharacter?.PlayDamageAsObservable();
        PlayHitFeedback();
        Publish(new HighlightEnemiesMessage(true, [Index]));
        Later.Call(SkillDownFocusSeconds, () => Publish(new HighlightEnemiesMessage(false, [Index])), Node);
    }

    void PlayDead(PieceColor color)
    {
        if (_isDeathPlayed) return;
        _isDeathPlayed = true;
        PlayDamageEffects(color);
        Publish(new EnemyAreaShakeMessage(EnemyAreaShakeSize.Middle));
        _sdCharacter?.PlayDeadAsObservable();
        _skillAnim.Play("Hide");
        if (_model.IsBoss)
        {
            Publish(new GameSpeedMessage(SlowMotionSpeed));
            // Not bound to this view's node: the speed must be reset even if the view has been removed by then.
            Later.Call(SlowMotionSeconds, () => Publish(new GameSpeedMessage()));
        }
        PlayDeathVoice();
        AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Bgs1);
    }

    void PlayDeathVoice()
    {
        if (_isRaid)
        {
            // Only the main boss has a voice for this: its helpers fall in silence.
            if (_model.Kind == EnemyKind.BossBig && RaidInGameModel.Instance.StageRow?.RaidBossDeadVoiceFileName is { Length: > 1 } voice)
                BattleSound.Play(SoundCatalogue.Group.Voice.Root, RaidVoice.PathOf(voice));
            return;
        }
        if (_isVoiceMuted || Board.CurrentEventMaster is not null) return;
        var isCourier = CharacterMasterAPI.GetCharacterBattleEntity(_model.CharacterUniqId) is not null;
        if (!isCourier) BattleSound.Play(SoundCatalogue.Group.Voice.Root, SoundCatalogue.Se.PuzzleEnemyKO);
    }

    void PlayDamageEffects(PieceColor color)
    {
        var own = Board.CurrentEventMaster?.HitEffectPath;
        var template = ResourceLoader.LoadTemplate("Prefab/Effect/Chara/" + (own is null or "" or "0" ? "Ef_Attack_Chara" : own));
        var bounds = _effectArea.Bounds;
        var delay = 0f;
        for (var i = 0; i < 2; i++)
        {
            if (template?.Create<DamageEffectView>(Node) is not { } effect) return;
            effect.Setup(color, new(Dice.Effects.Range(bounds.Min.X, bounds.Max.X), Dice.Effects.Range(bounds.Min.Y, bounds.Max.Y), 1),
                useEnemyMask: true);
            effect.PlayAndDestroy(delay);
            delay += Dice.Effects.Range(0, .2f);
        }
    }

    // Attack turns

    void OnAttackTurnChanged(int turns)
    {
        // The counter restarts during the attack, while the icon still shows the attack. If the
        // enemy attacks again in the next turn, OnAttackFinished shows the warning.
        if (_isAttacking) return;
        if (turns > 1) _skillAnim.Play("Hide");
        else if (turns == 1) PlayAttackStandby();
    }

    void PlayAttackStandby()
    {
        BattleSound.Play(SoundGroup, SoundCatalogue.Se.PuzzleEnemySkill);
        _skillAnim.Play("Show_01");
        _sdCharacter?.PlayStandbyAttackAsObservable();
    }
}
