/*
 * Ignores strength values until the model says that the plate is deleted, then reports the damage
 * and plays the break, which destroys the node at its end.
 */
using Ostra.InGame.GimmickModel;
using Shared.Audio;

namespace Ostra.InGame.View.Gimmick;

/// <summary>A plate under a piece; it breaks once.</summary>
public sealed class PlateGimmickView : GimmickView
{
    bool _isBroken;

    public override void Setup(IGimmickModel gimmick)
    {
        base.Setup(gimmick);
        ((PlateGimmickModel)gimmick).CurrentViewStrength.Subscribe(_ => Refresh()).AddTo(this);
    }

    void Refresh()
    {
        // Further values while the clip runs must not break it again.
        if (_isBroken || !_gimmick.IsDeletedView) return;
        _isBroken = true;
        PublishDamage();
        BattleSound.Play(SoundCatalogue.Group.Se.Gimmick, SoundCatalogue.Se.GimmickPlateBroken);
        _animation.Play("Kill", Node.Destroy);
    }
}
