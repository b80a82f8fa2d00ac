namespace Ostra.InGame;

/// <summary>A gimmick between its cell and the one below (<see cref="IsDown"/>) or to the right.</summary>
public interface IBarGimmickModel : IGimmickModel
{
    bool IsDown { get; }
    int CurrentStrength { get; }
    int MaxStrength { get; }
    /// <summary>Whether a match can extend across the bar.</summary>
    bool CanMatch { get; }
    /// <summary>Whether pieces on these cells can be swapped: not if the bar is between them.</summary>
    bool CanSwapBetween(int x1, int y1, int x2, int y2);
}
