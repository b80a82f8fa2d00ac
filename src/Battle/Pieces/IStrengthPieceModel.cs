namespace Ostra.InGame;

/// <summary>A trap that stops paint as long as it takes more than one hit. Smoke isn't one.</summary>
public interface IStrengthPieceModel
{
    int CurrentStrength { get; }
}
