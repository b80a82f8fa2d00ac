namespace Ostra.InGame;

/// <summary>A trap that takes several hits.</summary>
public interface IStrengthPieceModel
{
    int CurrentStrength { get; }
}
