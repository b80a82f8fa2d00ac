namespace Ostra.Nuts.InGame.SortPuzzle;

/// <summary>A nut.</summary>
public sealed class PieceModel(int colorId)
{
    public int ColorId { get; } = colorId;

    /// <summary>Whether the player doesn't know the nut's colour yet.</summary>
    public bool IsHidden { get; private set; }

    /// <summary>Raised when `IsHidden` changes, with the new value and whether to animate the change.</summary>
    public event Action<bool, bool>? HiddenChanged;

    public void SetHidden(bool hidden, bool animate)
    {
        if (hidden == IsHidden) return;
        IsHidden = hidden;
        HiddenChanged?.Invoke(hidden, animate);
    }
}
