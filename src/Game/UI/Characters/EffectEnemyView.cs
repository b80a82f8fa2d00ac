namespace Ostra.UI;

/// <summary>The effect around a boss: rising smoke with streaks of light.</summary>
public sealed class EffectEnemyView : Component
{
    Place _hairlineParticle = null!, _smokeParticle = null!;
    [States("Show_03")]
    ClipPlayer _animation = null!;

    public void SetHairlineParticleScale(Vector3 scale) => _hairlineParticle.LocalScale = scale;
    public void SetSmokeParticleScale(Vector3 scale) => _smokeParticle.LocalScale = scale;
    public void SetHairlineParticlePosY(float y) => _hairlineParticle.LocalPosition = _hairlineParticle.LocalPosition with { Y = y };
    public void PlayAnime(string state) => _animation.Play(state);
}
