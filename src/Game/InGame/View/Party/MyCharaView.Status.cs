using Ostra.InGame.Define.Parameter;

namespace Ostra.InGame.View;

/// <summary>This part shows the effects on the courier, and how the courier reacts to them.</summary>
public sealed partial class MyCharaView
{
    const float ReactionSeconds = .3f;

    List<StateIconView> _stateIcons = [];
    [States("Show")]
    ClipPlayer _skillUpAnimation = null!, _skillDownAnimation = null!, _skillBanAnimation = null!, _skillDeckUpAnimation = null!;
    /// <summary>Covers a gauge that can't be charged, for some turns or for good.</summary>
    Node _gaugeGrayOut = null!;
    Node _stateSkillBanTurnArea = null!, _stateSkillWaitingTurn = null!;
    /// <summary>Shown on a full gauge.</summary>
    Text _readyText = null!;
    Text _stateSkillBanTurnCountText = null!, _stateSkillWaitingTurnCountText = null!;

    void BindStatus(PartyCharacterModel model)
    {
        foreach (var icon in _stateIcons) icon.Setup(model.Buffs, effect => effect.CharacterIndex == model.Index, counts: false);
        _gaugeGrayOut.Active = _stateSkillBanTurnArea.Active = _stateSkillWaitingTurn.Active = false;
        _readyText.Node.Active = true;
        ReactTo(model.Buffs.Added, OnStatusEffectAdded);
        ReactTo(model.BuffsReset, _ => _skillDownAnimation.Play("Show"));
        ReactTo(model.GaugeEffectApplied, OnSkillGaugeChange);
        ReactTo(model.SkillTurnCounter, ShowTurnCounter);
        ReactTo(model.GaugeReset, _ => ShowTurnCounter(model.SkillTurnCounter.CurrentValue));
        ReactTo(model.UsesExhausted.Where(static isLast => isLast), _ => _gaugeGrayOut.Active = true);
        var ownEffects = Board.BoardEffects.Effects.Added.Where(effect => effect.CharacterIndex == model.Index);
        ReactTo(ownEffects.Where(static effect => effect.Type == BoardEffectType.DropPieceRateUp), effect =>
        {
            ShowDetail(effect.Description, SkillDetailEffectType.Up);
            ShowReaction(Face.Smile, _skillUpAnimation);
        });
    }

    void OnStatusEffectAdded(IBuffModel effect)
    {
        switch (effect.Type)
        {
            case BuffType.ScoreUp or BuffType.SkillUp or BuffType.SkillSpeedUp:
                ShowDetail(effect.Description, SkillDetailEffectType.Up);
                ShowReaction(effect.Type == BuffType.SkillSpeedUp ? Face.Attack : Face.Smile, _skillUpAnimation);
                break;
            case BuffType.ScoreDown or BuffType.SkillSpeedDown or BuffType.SkillSpeedStop:
                ShowDetail(effect.Description, SkillDetailEffectType.Down);
                ShowDebuff();
                break;
            case BuffType.SkillBan:
                ShowReaction(Face.Damage, _skillBanAnimation);
                break;
            case BuffType.SkillGaugeNotCharge:
                _gaugeGrayOut.Active = true;
                break;
        }
    }

    void OnSkillGaugeChange(ISkillGaugeEffect change)
    {
        if (_model is not { } model) return;
        if (change.Type == SkillGaugeEffectType.SkillGaugeIncrease)
        {
            ShowDetail(change.Description, SkillDetailEffectType.Up);
            ShowReaction(Face.Smile, _skillUpAnimation);
            Raise(model.Gauge);
            return;
        }
        ShowDetail(change.Description, SkillDetailEffectType.Down);
        ShowDebuff();
        _gaugeTween?.Complete();
        MoveGauge(model.Gauge);
        if (model.Gauge < 1) EndReady();
    }

    static void ShowDetail(string text, SkillDetailEffectType type) => EventBus.Instance.Publish(new ShowSkillDetailMessage(new(text, type)));

    void ShowReaction(string face, ClipPlayer sign)
    {
        if (_model is null) return;
        SetExpression(face);
        sign.Play("Show");
        _charaThumbnailAnimation.Play("Up", ApplyStandbyExpression);
    }

    void ShowDebuff()
    {
        SetExpression(Face.Damage);
        _shake = Node.ShakeBy(CharacterShakeSize.Small, _shake);
        Later.Call(ReactionSeconds, () => ShowReaction(Face.Damage, _skillDownAnimation), Node);
    }

    /// <summary>Shows how many turns are left until the gauge can be charged again, or until the skill can be used.</summary>
    void ShowTurnCounter(int turns)
    {
        switch (_model?.SkillInfo.SpecialType)
        {
            case SkillPieceEnemyEffect.NotChargeSkillTurn:
                // The counter already runs while the gauge is full, but only matters once the skill has been used:
                // the gauge can't be charged until the counter is 0.
                _gaugeGrayOut.Active = _stateSkillBanTurnArea.Active = turns > 0 && _model.Gauge < 1;
                _stateSkillBanTurnCountText.Value = turns.ToString();
                break;
            case SkillPieceEnemyEffect.DelayTurnSkill:
                _stateSkillWaitingTurn.Active = turns > 0;
                _readyText.Node.Active = turns < 1;
                _stateSkillWaitingTurnCountText.Value = turns.ToString();
                break;
        }
    }
}
