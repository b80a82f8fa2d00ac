namespace Ostra.InGame.View;

/// <summary>Lights up the whole stage when an enemy's attack asks for it.</summary>
public sealed class StageFlashView : SimpleViewBase
{
    ClipPlayer _flashAnimation = null!;

    public override void Setup() => BoardModel.Instance.EnemyStateNamed.Subscribe(name =>
    {
        _flashAnimation.Stop();
        _flashAnimation.Play(name);
    }).AddTo(this);
}
