using System.Globalization;
using Ostra.InGame.Define.Parameter;

namespace Ostra.InGame.View;

/// <summary>A boss in an ordinary stage. Hurt badly enough, some use a passive skill; a mark in the gauge warns where.</summary>
public sealed class BossEnemyUIView : BossEnemyUIViewBase
{
    Image _hpSkillGaugeImage = null!;
    [States("Default", "Loop_Skill")]
    ClipPlayer _skillGaugeAnimation = null!;
    EnemySkill? _passiveSkill;
    float _threshold;
    Tween? _tween;

    protected override void Bind(EnemyModel enemy)
    {
        enemy.HpRecovered.Subscribe(ShowHp).AddTo(this);
        _hpSkillGaugeImage.Node.Active = enemy.HasPassiveSkill;
        if (!enemy.HasPassiveSkill) return;
        _passiveSkill = enemy.Parameter.PassiveSkillParameter;
        _hpSkillGaugeImage.Fill = _threshold = int.Parse(_passiveSkill.Record!.Value1, CultureInfo.InvariantCulture) * .01f;
    }

    protected override void ShowRate(float rate, float seconds)
    {
        _tween?.Kill();
        _tween = _hpSkillGaugeImage.FillTo(MathF.Min(_threshold, rate), seconds);
    }

    protected override void ShowTurnEnd(long hp)
    {
        base.ShowTurnEnd(hp);
        if (_passiveSkill is null || Enemy is not { } boss) return;
        var isHurt = hp < _threshold * boss.MaxHp;
        _skillGaugeAnimation.Play(isHurt ? "Loop_Skill" : "Default");
        if (isHurt) EventBus.Instance.Publish(new BossSkillActivateMessage(_passiveSkill, boss));
        else boss.RemovePassive();
    }
}
