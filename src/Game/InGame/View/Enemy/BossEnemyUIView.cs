namespace Ostra.InGame.View;

/// <summary>
/// The hit points of a boss in an ordinary stage. Some bosses get a passive
/// skill when they are badly hurt; a mark in the gauge shows from where on.
/// </summary>
public sealed class BossEnemyUIView : BossEnemyUIViewBase
{
    Image _hpSkillGaugeImage = null!;
    [States("Default", "Loop_Skill")]
    ClipPlayer _skillGaugeAnimation = null!;
    Tween? _tween;

    protected override void Bind(EnemyModel enemy)
    {
        enemy.HpRecovered.Subscribe(ShowHp).AddTo(this);
        _hpSkillGaugeImage.Node.Active = enemy.HasPassiveSkill;
        _hpSkillGaugeImage.Fill = enemy.PassiveSkillRate;
    }

    protected override void ShowRate(float rate, float seconds)
    {
        _tween?.Kill();
        _tween = _hpSkillGaugeImage.FillTo(MathF.Min(Enemy!.PassiveSkillRate, rate), seconds);
    }

    protected override void ShowTurnEnd(long hp)
    {
        base.ShowTurnEnd(hp);
        if (Enemy is { HasPassiveSkill: true } boss) _skillGaugeAnimation.Play(boss.IsPassiveSkillDue ? "Loop_Skill" : "Default");
    }
}
