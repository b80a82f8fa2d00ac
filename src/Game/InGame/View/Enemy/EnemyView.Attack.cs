/*
 * Runs one enemy attack from the model's signal to the return to idle. PlayAttack resets the state
 * of the attack and starts the figure's clip, whose events shake the stage, pause the clip, strike
 * the board and show the skill's effect. OnAttackFinished then shows the effect if no event has
 * done so, and clears the highlights. ListenToCharacter must have run for the clip's events to
 * arrive. The flags _isAttacking and _isDead are shared with the other part, which uses them to
 * hold back hits and icon changes.
 */
using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>
/// This part shows the enemy's attack. The attack clip triggers the effects. If the
/// clip doesn't trigger the skill's effect, the skill takes effect when the clip ends.
/// </summary>
public sealed partial class EnemyView
{
    /// <summary>
    /// For these kinds, HighlightSkillTargets sends the skill's targets to the party's characters,
    /// not to enemies or the board.
    /// </summary>
    static readonly EnemySkillKind[] PartySkills =
    [
        EnemySkillKind.StopCharaSkillGauge, EnemySkillKind.StopCharaSkillGaugeLimitedColor, EnemySkillKind.ScorePowerDown,
        EnemySkillKind.ScorePowerDownLimitedColor, EnemySkillKind.SkillGaugeSpeedDown, EnemySkillKind.SkillGaugeSpeedDownLimitedColor,
        EnemySkillKind.ScorePowerUp, EnemySkillKind.ScorePowerUpLimitedColor, EnemySkillKind.PlayerBuffReset,
        EnemySkillKind.PlayerSkillGaugeDown,
    ];

    /// <summary>
    /// A kind that is missing here counts as reaching the board, so a new skill without targets
    /// among the pieces has to be added to this list or to PartySkills.
    /// </summary>
    static readonly EnemySkillKind[] SkillsWithoutBoardEffect =
        [.. PartySkills, EnemySkillKind.RecoveryBossHp, EnemySkillKind.AttackTurnCountDown, EnemySkillKind.PlayerMoveCountDecrease];

    const float StrikeSoundDelay = .4f;

    /// <summary>
    /// Indices into _effectPositions that this attack has struck. Strikes on target pieces don't
    /// enter any.
    /// </summary>
    readonly HashSet<int> _usedEffectPositions = [];
    /// <summary>
    /// Keeps OnAttackFinished from showing the effect a second time, and lets late events that end
    /// the dimming be ignored.
    /// </summary>
    bool _isSkillEffectShown;
    int _strikes;

    bool ReachesBoard => !SkillsWithoutBoardEffect.Contains(_model.Skill.Kind);

    void ListenToCharacter(SDCharacterView figure)
    {
        // A figure without an event handler still attacks; its skill takes effect when the clip
        // ends.
        if (figure.EventHandler is not { } events) return;
        events.OnPublishInGameScreenFlashStream.Subscribe(state => Publish(new EnemyStateNameMessage(state))).AddTo(this);
        events.OnPublishInGamePuzzleVibrateStream.Subscribe(ShakeStage).AddTo(this);
        events.OnPublishAnimationPausePointStream.Subscribe(PauseAnimation).AddTo(this);
        events.OnPublishInGameEffectEventStream.Subscribe(OnInGameEffectEvent).AddTo(this);
    }

    static void ShakeStage(int level)
    {
        var (stage, party) = level switch
        {
            1 => (StageShakeSize.Small, CharacterShakeSize.Small),
            3 => (StageShakeSize.Large, CharacterShakeSize.Large),
            _ => (StageShakeSize.Middle, CharacterShakeSize.Middle),
        };
        Publish(new VibrateMessage(stage));
        Publish(new CharacterShakeMessage(party));
    }

    void PlayAttack()
    {
        // Reset before the clip starts, because its events read these three fields.
        _usedEffectPositions.Clear();
        _strikes = 0;
        _isSkillEffectShown = false;
        if (!_isVoiceMuted && !_model.IsBoss) BattleSound.Play(SoundCatalogue.Group.Voice.Voice1, _model.NextVoicePath());
        BattleSound.Play(SoundGroup, SoundCatalogue.Se.PuzzleEnemySkill);
        Later.Call(StrikeSoundDelay, () => BattleSound.Play(SoundGroup, SoundCatalogue.Se.PuzzleEnemyAtack), Node);
        SetAppeal(true);
        HighlightSkillTargets();
        // From here on, hits play no damage animation, a changed turn count leaves the icon alone,
        // and losing the selection doesn't end the highlight.
        _isAttacking = true;
        _skillAnim.Play("Show_02");
        // Without a figure there is no clip to wait for, so the attack finishes at once and the
        // skill still takes effect.
        if (_sdCharacter is not { } figure)
        {
            OnAttackFinished();
            return;
        }
        // PauseAnimation sets the speed of this same state to 0, so each attack starts by
        // restoring it.
        if (figure.Animation?["Enemy_Attack"] is { } state) state.Speed = 1;
        // The first callback only lets hits show again; the second does the actual clean-up.
        figure.PlayEnemyAttackAsObservable().Subscribe(_ => _isAttacking = false, _ => OnAttackFinished()).AddTo(this);
    }

    void OnAttackFinished()
    {
        _isAttacking = false;
        // The enemies' turn waits for this.
        if (!_isSkillEffectShown) ShowSkillEffect();
        ResetToIdle();
        _skillAnim.Play("Hide");
        SetAppeal(false);
        ClearSkillTargets();
        // This has to follow Hide, because the standby plays Show_01 on the same clip player. The
        // turn count may have reached 1 during the attack, when changes to it were ignored.
        if (!_isDead && _model.AttackTurn.CurrentValue == 1) PlayAttackStandby();
    }

    void ResetToIdle()
    {
        AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Bgs1);
        // A dead figure keeps its death animation.
        if (!_isDead) _sdCharacter?.PlayDefault();
    }

    /// <summary>
    /// Pauses the clip until the skill's shots have reached the same phase. Never waits
    /// for the phase Finish: it only begins when the clip goes on.
    /// </summary>
    void PauseAnimation(AnimationPausePoint point)
    {
        // The cast needs both enums to give the same number to the same phase, and the comparisons
        // need the phases in ascending order.
        var phase = (SkillShotState)point;
        if (point == AnimationPausePoint.Finish || PartyModel.Instance.ShotState.CurrentValue >= phase) return;
        if (_sdCharacter?.Animation?["Enemy_Attack"] is not { } state) return;
        state.Speed = 0;
        Node.Run(async () =>
        {
            // The wait is tied to the node's life, so it doesn't outlast the view.
            await Wait.Until(() => PartyModel.Instance.ShotState.CurrentValue >= phase, Node.Life);
            state.Speed = 1;
        });
    }

    /// <summary>Highlights the targets of the enemy skill that is running.</summary>
    static void HighlightSkillTargets()
    {
        // Nothing is highlighted while no enemy skill is running or the shots are still in the
        // Wait state.
        if (Board.RunningEnemySkill is not { Kind: var kind } || PartyModel.Instance.ShotState.CurrentValue == SkillShotState.Wait) return;
        if (PartySkills.Contains(kind)) Publish(new HighlightCharactersMessage(true, [.. Board.EnemySkillTargets]));
        else if (kind == EnemySkillKind.AttackTurnCountDown) Publish(new HighlightEnemiesMessage(true, [.. Board.EnemySkillTargets]));
        else if (kind == EnemySkillKind.PlayerMoveCountDecrease) Publish(new HighlightBoardMessage(true));
        else if (kind == EnemySkillKind.RecoveryBossHp) Publish(new HighlightEnemiesMessage(true));
    }

    static void ClearSkillTargets()
    {
        Publish(new ClearHighlightsMessage());
        Publish(new HighlightBoardMessage(false));
        // The next enemy may have begun meanwhile.
        HighlightSkillTargets();
    }

    void OnInGameEffectEvent(InGameEffectEventType type)
    {
        switch (type)
        {
            case InGameEffectEventType.ShowAlphaBlackPanel: Publish(new SkillRangeVisibleMessage(true)); break;
            // After ShowSkillEffect, which ends the dimming itself, this event is ignored: the next enemy may have dimmed the board again.
            case InGameEffectEventType.HideAlphaBlackPanel when !_isSkillEffectShown: Publish(new SkillRangeVisibleMessage(false)); break;
            case InGameEffectEventType.ShowEnemyAttackFieldEffect: PlayBoardStrike(); break;
            case InGameEffectEventType.ShowSkillEffect: ShowSkillEffect(); break;
        }
    }

    /// <summary>
    /// Shows a strike on the board. Strikes hit the skill's target pieces one after the other. If there are
    /// none, the second one goes opposite the first, and later ones to any position that is still free.
    /// </summary>
    void PlayBoardStrike()
    {
        if (!ReachesBoard || _effectPositions.Count == 0) return;
        // The targets are compared with piece ids here, but other kinds of skill use the same list
        // for characters or enemies. That is why ReachesBoard is checked first.
        var targetViews = _puzzleView.PieceViews.Where(view => Board.EnemySkillTargets.Contains(view.PieceId)).ToList();
        if (targetViews.Count > 0)
        {
            // The first position only serves as the parent; the strike is then moved onto its
            // target.
            if (CreateEffect("Ef_Attack_Enemy_Area_01", _effectPositions[0]) is not { } strike) return;
            // With three targets, successive strikes hit views 0, 1, 2 and then 0 again.
            strike.Place.Position = targetViews[_strikes++ % targetViews.Count].Place.Position;
            strike.Play();
            return;
        }
        var index = NextEffectPosition();
        _usedEffectPositions.Add(index);
        CreateEffect("Ef_Attack_Enemy_Area_01", _effectPositions[index])?.Play();
    }

    /// <summary>
    /// With four positions and a first strike at 1, the second goes to 4 - 1 - 1 = 2, and the third
    /// to 0 or 3 at random. Free positions sort first because false comes before true; once all are
    /// used, any may be chosen again.
    /// </summary>
    int NextEffectPosition()
    {
        var count = _effectPositions.Count;
        if (_usedEffectPositions.Count == 1) return Math.Max(0, count - 1 - _usedEffectPositions.First());
        return Enumerable.Range(0, count).OrderBy(_usedEffectPositions.Contains).ThenBy(_ => Dice.Effects.Range(0, 1000)).First();
    }

    static EffectView? CreateEffect(string name, Node parent) =>
        ResourceLoader.LoadTemplate("Prefab/Effect/InGame/Enemy/" + name)?.Create<EffectView>(parent);

    /// <summary>
    /// Called by the clip's event or, failing that, by OnAttackFinished. The closing messages end
    /// the dimming, report the shots as finished and announce the hit with the skill and its enemy.
    /// </summary>
    void ShowSkillEffect()
    {
        _isSkillEffectShown = true;
        AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Bgs1);
        BattleSound.Play(SoundGroup, SoundCatalogue.Se.PuzzleEnemyAtack);
        if (ReachesBoard)
        {
            var targets = Board.EnemySkillTargets.ToHashSet();
            Publish(new HighlightPiecesMessage(true, [.. targets]));
            foreach (var piece in _puzzleView.PieceViews)
                if (targets.Contains(piece.PieceId)) PlayAttackHitEffect(piece.Place.Position);
        }
        Publish(new SkillRangeVisibleMessage(false));
        Publish(new SkillShotStateMessage(SkillShotState.Finish));
        Publish(new EnemySkillHitMessage(_model.Skill, _model));
    }

    void PlayAttackHitEffect(Vector3 position)
    {
        if (_effectPositions.Count == 0) return;
        // The two effects are independent: if the first template is missing, the second is still
        // played.
        if (CreateEffect("Ef_Attack_Enemy_01", _effectPositions[0]) is { } strike)
        {
            strike.Place.Position = position;
            strike.Place.LocalScale = new(.7f);
            strike.Play();
        }
        if (CreateEffect("Ef_Attack_Enemy_Hit_01", _effectPositions[0]) is not { } hit) return;
        hit.Place.Position = position;
        hit.Play();
    }
}
