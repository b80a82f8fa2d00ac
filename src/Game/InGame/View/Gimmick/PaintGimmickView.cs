/*
 * Plays the paint at most once: Setup puts a cell whose strength is already below 1 straight into
 * its painted state, while any other waits for the next strength value to call PlayPaint.
 */
using Ostra.InGame.GimmickModel;
using Shared.Audio;

namespace Ostra.InGame.View.Gimmick;

/// <summary>A cell to be painted: the paint comes once and stays.</summary>
public sealed class PaintGimmickView : GimmickView
{
    EffectView _effectView = null!;
    bool _isSpawned;

    public override void Setup(IGimmickModel gimmick)
    {
        if (gimmick is not PaintGimmickModel paint) return;
        base.Setup(gimmick);
        // The first value is dropped, so that subscribing alone paints nothing.
        paint.CurrentViewStrength.Skip(1).Subscribe(_ => PlayPaint()).AddTo(this);
        if (paint.CurrentStrength >= 1) return;
        _isSpawned = true;
        _animation.Play("Spawned");
    }

    void PlayPaint()
    {
        if (_isSpawned) return;
        _isSpawned = true;
        BattleSound.Play(SoundCatalogue.Group.Se.Gimmick, SoundCatalogue.Se.GimmickPaintSpawn);
        _animation.Play("Spawn");
        _effectView.Node.Active = true;
        _effectView.Play();
        PublishDamage();
    }
}
