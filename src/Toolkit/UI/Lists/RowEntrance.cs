namespace Shared.UI;

/// <summary>Lets the items of a short list, which all exist from the start, appear one after another. Each item needs a clip "Show".</summary>
public static class RowEntrance
{
    /// <summary>After this many steps, all other items appear at once. They are out of sight, and should be there if the player scrolls.</summary>
    const int MaxSteps = 8;

    public static void ShowInTurn(this Node content, int rowsPerStep = 1, float stepSeconds = .02f)
    {
        CellAnimation[] rows = [.. content.Children.Select(row => new CellAnimation(row.Get<ClipPlayer>()
            ?? throw new InvalidOperationException($"{row.Name} has no clips")))];
        foreach (var row in rows) row.SetAlpha(0);
        content.Run(async () =>
        {
            var next = 0;
            for (var steps = 0; next < rows.Length; steps++)
            {
                await Wait.Seconds(stepSeconds, content.Life);
                var end = steps < MaxSteps ? Math.Min(next + rowsPerStep, rows.Length) : rows.Length;
                for (; next < end; next++)
                    if (rows[next].IsAlive) rows[next].Appear();
            }
        });
    }
}
