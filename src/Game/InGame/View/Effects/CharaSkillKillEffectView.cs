using Ostra.InGame.View.Piece;

namespace Ostra.InGame.View;

/// <summary>A fired skill piece bursts. It carries copies of the piece and of its partner, whose couriers strike.</summary>
public sealed class CharaSkillKillEffectView : EffectView
{
    Node _charaSkillPieceAttachTransform1 = null!, _charaSkillPieceAttachTransform2 = null!;
    bool _isWithoutCutIn, _hasPartner, _pairVariant;

    protected override string ClipName => _isWithoutCutIn ? "Kill_04" : !_hasPartner ? "Kill_01" : _pairVariant ? "Kill_02" : "Kill_03";

    /// <param name="pairVariant">The partner was in the same column.</param>
    public void SetCharaPiece(Node piece, Node? partner, bool pairVariant, bool withoutCutIn)
    {
        _isWithoutCutIn = withoutCutIn;
        if (partner is not null)
        {
            (_hasPartner, _pairVariant) = (true, pairVariant);
            Attach(partner, _charaSkillPieceAttachTransform2);
        }
        Attach(piece, _charaSkillPieceAttachTransform1);
    }

    void Attach(Node copy, Node to)
    {
        copy.MoveTo(to);
        copy.Place.LocalPosition = Vector3.Zero;
        if (copy.Get<CharaPieceView>() is not { } view) return;
        // The figure of a copy stands only from the next frame on.
        Node.Run(async () =>
        {
            await Wait.Frame(Node.Life);
            if (view.IsAlive()) view.SetSDCharacterAttack();
        });
    }
}
