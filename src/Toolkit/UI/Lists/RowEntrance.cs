namespace Shared.UI;

/// <summary>Lets the items of a short list, which all exist from the start, appear one after another. Each item needs a clip "Show".</summary>
public static class RowEntrance
{
    /// <summary>After this many steps, all other items appear at once. They are out of sight, and should be there if the player scrolls.</summary>
    const int MostSteps = 8;

    public static void ShowInTurn(this Node content, int inARow = 1, float step = .02f)
    {
        CellAnimation[] things = [.. content.Children.Select(thing => new CellAnimation(thing.Get<ClipPlayer>()
            ?? throw new InvalidOperationException($"{thing.Name} has no clips")))];
        foreach (var thing in things) thing.SetAlpha(0);
        content.Run(async () =>
        {
            var next = 0;
            for (var steps = 0; next < things.Length; steps++)
            {
                await Wait.Seconds(step, content.Life);
                var end = steps < MostSteps ? Math.Min(next + inARow, things.Length) : things.Length;
                for (; next < end; next++)
                    if (things[next].IsAlive) things[next].Appear();
            }
        });
    }
}
