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
}
