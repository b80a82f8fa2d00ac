namespace Ostra.InGame;

/// <summary>One move that was left over when the stage was won. Views decide when it is spent, and when its shot arrives.</summary>
/// <param name="Piece">The piece that the shot hits; null if more moves are left than plain pieces.</param>
public sealed record MoveBonusStep(PieceModel? Piece)
{
    public void Spend()
    {
        EventBus.Instance.Publish(new AddMovesMessage(-1));
        ScoreModel.Instance.AddMoveBonus();
    }

    /// <summary>Turns the piece into a kick or a punch, which fires after all shots.</summary>
    public void Hit()
    {
        if (Piece is not null) EventBus.Instance.Publish(new ChangeToRandomSpecialPieceMessage(Piece.Id, IsHighlighted: true));
    }
}
