/*
 * Follows the pipe's strength: Refresh swaps the picture and, once the board is ready, plays the
 * splinters, sound and clip of the hit. When the model counts as deleted, it also reports the
 * damage, and the node goes when the clip ends.
 */
using Ostra.InGame.GimmickModel;
using Shared.Audio;

namespace Ostra.InGame.View.Gimmick;

/// <summary>A pipe between two cells. It shows how many hits it can still take.</summary>
public sealed class PipeGimmickView : GimmickView
{
    List<Picture> _spriteRenderers = [];
    PipeGimmickModel _pipe = null!;

    public override void Setup(IGimmickModel gimmick)
    {
        base.Setup(gimmick);
        _pipe = (PipeGimmickModel)gimmick;
        PlaceOnEdge(_pipe.IsDown);
        _pipe.CurrentViewStrength.Subscribe(Refresh).AddTo(this);
    }

    void Refresh(int strength)
    {
        // No picture is loaded for 0; the last one stays on during the Kill clip.
        if (strength > 0)
        {
            var sprite = ResourceLoader.LoadAtlasSprite(InGameAssetPaths.Sprites.Pieces.Pipe,
                string.Format(InGameAssetPaths.Sprites.Pieces.PipeOfStrength, strength));
            foreach (var picture in _spriteRenderers) picture.Sprite = sprite;
        }
        // Until the board is ready, a value only sets the picture, without sound or clip.
        if (!Board.IsReady.CurrentValue) return;

        // The strength is what remains after the hit: going from 3 to 2 plays Change_02, and 0
        // plays Kill without splinters.
        var (state, effect, sound) = strength switch
        {
            < 1 => ("Kill", null, SoundCatalogue.Se.GimmickPipeBroken1),
            1 => ("Change_01", InGameResourcePaths.Change01GimmickPipe, SoundCatalogue.Se.GimmickPipeBroken2),
            _ => ("Change_02", InGameResourcePaths.Change02GimmickPipe, SoundCatalogue.Se.GimmickPipeBroken3),
        };
        if (effect is not null && ResourceLoader.LoadTemplate(effect)?.Create<EffectView>(BoardSpace.EffectsOf(Node)) is { } splinters)
        {
            splinters.SetLayer(Node.Layer);
            splinters.Place.LocalPosition = Place.LocalPosition;
            splinters.Play();
        }
        BattleSound.Play(SoundCatalogue.Group.Se.Gimmick, sound);
        if (!_gimmick.IsDeletedView)
        {
            _animation.Play(state);
            return;
        }
        PublishDamage();
        _animation.Play(state, Node.Destroy);
    }
}
