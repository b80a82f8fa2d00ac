namespace Ostra.Nuts.InGame.SortPuzzle.View;

/// <summary>Something in the nut puzzle that reacts to taps.</summary>
public interface ITouchable
{
    void OnTouch();
}
