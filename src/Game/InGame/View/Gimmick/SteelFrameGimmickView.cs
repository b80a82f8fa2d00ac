using Ostra.InGame.GimmickModel;
using Shared.Audio;

namespace Ostra.InGame.View.Gimmick;

/// <summary>A girder between two cells. It rings when a special piece fires anywhere on the board, and never breaks.</summary>
public sealed class SteelFrameGimmickView : GimmickView
{
    Picture _upperJointSprite = null!, _bottomJointSprite = null!;

    public override void Setup(IGimmickModel gimmick)
    {
        base.Setup(gimmick);
        var frame = (SteelFrameGimmickModel)gimmick;
        PlaceOnEdge(frame.IsDown);
        _upperJointSprite.Node.Active = frame.DisplayUpperJoint;
        _bottomJointSprite.Node.Active = frame.DisplayBottomJoint;
        frame.OnDamage.Where(_ => Board.IsReady.CurrentValue)
            .Subscribe(_ => BattleSound.Play(SoundCatalogue.Group.Se.Gimmick, SoundCatalogue.Se.GimmickSteelFrame)).AddTo(this);
    }
}
