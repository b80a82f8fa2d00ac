namespace Ostra.Nuts.InGame.SortPuzzle;

/// <summary>A nut.</summary>
public sealed class PieceModel(int colorId)
{
    public int ColorId { get; } = colorId;

    /// <summary>The player doesn't know its colour yet.</summary>
    public bool IsHidden { get; private set; }

    /// <summary>Only real changes, each with whether it is to be seen.</summary>
    public event Action<bool, bool>? HiddenChanged;

    public void SetHidden(bool hidden, bool animate)
    {
        if (hidden == IsHidden) return;
        IsHidden = hidden;
        HiddenChanged?.Invoke(hidden, animate);
    }
}
