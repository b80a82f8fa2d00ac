using Engine;

namespace Shared.UI;

/// <summary>Short lists, whose rows all exist, let them appear one after another, too: each has a clip "Show".</summary>
public static class RowEntrance
{
    public static void ShowInTurn(this Node content, float step = .02f)
    {
        CellAnimation[] rows = [.. content.Children.Select(row => new CellAnimation(row.Get<ClipPlayer>() ?? throw new InvalidOperationException($"{row.Name} has no clips")))];
        foreach (var row in rows) row.SetAlpha(0);
        content.Run(async () =>
        {
            foreach (var row in rows)
            {
                await Wait.Seconds(step, content.Life);
                if (row.IsAlive) row.Appear();
            }
        });
    }
}
