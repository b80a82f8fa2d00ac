using Ostra.InGame;
using Ostra.InGame.Define.Parameter;

namespace Ostra.OutGame.Stage;

/// <summary>The enemies of a stage side by side, as animated figures.</summary>
public sealed class StageDetailEnemyAreaView : Component
{
    const float FigureDistance = 100;

    /// <summary>Scales down all pictures if there is a boss. Bosses are so large that their heads wouldn't fit otherwise.</summary>
    const float BossPictureScale = .78f;

    CommonButton[] CommonButtons = [];
    Node[] _enemyViewWraps = [];
    RawImage[] _enemyViews = [];
    Template _enemyEffectObject = null!;
    float _effectPosY, _hairlineParticlePosY;
    Vector3 _effectScale = Vector3.One, _hairlineParticleScale = Vector3.One, _smokeParticleScale = Vector3.One;
    readonly Dictionary<int, UIViewer> _figures = [];
    (float Scale, float Height) _size;

    public IReadOnlyList<CommonButton> Buttons => CommonButtons;

    public void Setup(IReadOnlyList<IEnemyParameter> enemies)
    {
        var hasBoss = enemies.Any(enemy => enemy.Type.IsBoss());
        _size = hasBoss ? (.75f, -2.4f) : (.81f, -2.65f);
        foreach (var picture in _enemyViews) picture.Place.LocalScale = new(hasBoss ? BossPictureScale : 1);
        foreach (var place in _enemyViewWraps) place.Active = false;
    }

    public void SetEnemyCharacterView(IEnemyParameter enemy, int index)
    {
        if (index >= _enemyViews.Length) return;
        ResetCharacter(index);
        if (UIViewer.Create() is not { } viewer) return;
        _figures[index] = viewer;
        if (enemy.Type.IsBoss()) AddBossEffect(viewer.ActorAnchor);
        var (scale, height) = _size;
        viewer.Place.LocalPosition = new((index + 1) * FigureDistance, height, 0);
        viewer.FitTextureTo(_enemyViews[index], scale);
        viewer.SetupDefaultCostume(enemy.CharacterUniqId);
        viewer.SDCharacterView?.PlayAttack2DefaultAsObservable();
        _enemyViewWraps[index].Place.LocalScale = new(scale, scale, 1);
        _enemyViewWraps[index].Active = true;
        _enemyViews[index].Texture = viewer.ViewTexture;
    }

    void AddBossEffect(Place parent)
    {
        var effect = _enemyEffectObject.Create<EffectEnemyView>(parent.Node);
        effect.Place.LocalPosition = new(0, _effectPosY, 0);
        effect.Place.LocalScale = _effectScale;
        effect.SetHairlineParticlePosY(_hairlineParticlePosY);
        effect.SetHairlineParticleScale(_hairlineParticleScale);
        effect.SetSmokeParticleScale(_smokeParticleScale);
        effect.Node.SetLayer(UIViewer.DefaultLayer);
        effect.PlayAnime("Show_03");
    }

    public void ResetCharacter()
    {
        foreach (var index in _figures.Keys.ToArray()) ResetCharacter(index);
    }

    public void ResetCharacter(int index)
    {
        if (_figures.Remove(index, out var figure) && figure.IsAlive()) figure.Node.Destroy();
    }

    protected override void OnDestroy() => ResetCharacter();
}
