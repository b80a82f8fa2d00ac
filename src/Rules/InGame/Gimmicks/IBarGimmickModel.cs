namespace Ostra.InGame;

/// <summary>A gimmick between its cell and the one below (<see cref="IsDown"/>) or to the right.</summary>
public interface IBarGimmickModel : IGimmickModel
{
    bool IsDown { get; }
    int CurrentStrength { get; }
    int MaxStrength { get; }
    /// <summary>Pieces on its two sides may still form a match.</summary>
    bool CanMatch { get; }
    /// <summary>False for the bar's own two cells, in either order.</summary>
    bool CanSwapBetween(int x1, int y1, int x2, int y2);
}
