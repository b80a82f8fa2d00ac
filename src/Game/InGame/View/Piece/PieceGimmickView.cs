using Shared.Audio;

namespace Ostra.InGame.View.Piece;

/// <summary>The glass over a piece.</summary>
public sealed class PieceGimmickView : Component
{
    List<Picture> _spriteRenderders = [];

    public void UpdateState(int level, bool playEffect)
    {
        var name = level == 1 ? "piece_gimmick_glass_01" : "";
        var sprite = name.Length == 0 ? null
            : AppServices.ResourceProvider?.LoadOnScene<Sprite>(InGameResourcePaths.GimmickSpriteFolder + name, Engine.Scenes.Active.Name);
        foreach (var picture in _spriteRenderders) picture.Sprite = sprite;
        if (playEffect) PlayBreakEffect();
    }

    public void SetLayer(int layer) => Node.SetLayer(layer);

    void PlayBreakEffect()
    {
        if (ResourceLoader.LoadTemplate(InGameResourcePaths.KillGimmick)?.Create<PieceEffectView>(Node) is { } effect)
        {
            effect.Setup(Place.LocalPosition, Node.Layer);
            effect.Play("Kill");
        }
        BattleSound.Play(SoundCatalogue.Group.Se.Gimmick, SoundCatalogue.Se.PuzzleEnemyIce);
    }
}
