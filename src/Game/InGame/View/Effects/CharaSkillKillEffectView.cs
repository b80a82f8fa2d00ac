using Ostra.InGame.View.Piece;

namespace Ostra.InGame.View;

/// <summary>The burst of a skill piece that is fired. It contains copies of the piece and of its partner, whose couriers strike.</summary>
public sealed class CharaSkillKillEffectView : EffectView
{
    Node _charaSkillPieceAttachTransform1 = null!, _charaSkillPieceAttachTransform2 = null!;
    bool _isWithoutCutIn, _hasPartner, _pairVariant;

    protected override string ClipName => (_isWithoutCutIn, _hasPartner, _pairVariant) switch
    {
        (true, _, _) => "Kill_04",
        (_, false, _) => "Kill_01",
        (_, _, true) => "Kill_02",
        _ => "Kill_03",
    };

    /// <param name="pairVariant">Whether the partner was in the same column.</param>
    public void SetCharaPiece(Node piece, Node? partner, bool pairVariant, bool withoutCutIn)
    {
        _isWithoutCutIn = withoutCutIn;
        if (partner is not null)
        {
            _hasPartner = true;
            _pairVariant = pairVariant;
            Attach(partner, _charaSkillPieceAttachTransform2);
        }
        Attach(piece, _charaSkillPieceAttachTransform1);
    }

    void Attach(Node copy, Node to)
    {
        copy.MoveTo(to);
        copy.Place.LocalPosition = Vector3.Zero;
        if (copy.Get<CharaPieceView>() is not { } view) return;
        // The figure of a copy is only ready in the next frame.
        Node.Run(async () =>
        {
            await Wait.Frame(Node.Life);
            if (view.IsAlive()) view.SetSDCharacterAttack();
        });
    }
}
