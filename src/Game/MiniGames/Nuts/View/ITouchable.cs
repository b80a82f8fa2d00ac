namespace Ostra.Nuts.InGame.SortPuzzle.View;

/// <summary>Something on the bench that a tap can reach.</summary>
public interface ITouchable
{
    void OnTouch();
}
