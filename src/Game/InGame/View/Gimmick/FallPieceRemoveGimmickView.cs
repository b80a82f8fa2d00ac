namespace Ostra.InGame.View.Gimmick;

/// <summary>The exit for fall pieces (clovers): an arrow on the lower edge of the cell.</summary>
public sealed class FallPieceRemoveGimmickView : GimmickView
{
    float _offsetY = -.44f;

    public override void Setup(IGimmickModel gimmick)
    {
        base.Setup(gimmick);
        Place.LocalPosition += new Vector3(0, _offsetY, 0);
    }
}
