namespace Ostra.InGame;

static class TargetListExtensions
{
    /// <summary>Returns how many pieces of a type the enemies still want.</summary>
    public static int RemainingCount(this ObservableList<StageTargetModel> targets, PieceType type)
    {
        var count = 0;
        foreach (var target in targets)
            if (target.Type == type) count += target.Remaining.CurrentValue;
        return count;
    }

    /// <summary>Raises the number of pieces that a target still needs, unless it is complete: that could bring a defeated enemy back.</summary>
    public static void AddTargetCount(this ObservableList<StageTargetModel> targets, PieceType type, PieceColor color, int amount)
    {
        foreach (var target in targets)
        {
            if (target.Type != type || target.Color != color) continue;
            if (target.Remaining.CurrentValue > 0) target.AddCount(amount);
            return;
        }
    }
}
