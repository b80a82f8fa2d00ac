using Engine;

namespace Shared.UI;

/// <summary>How a cell of an animated list appears and goes: its canvas group and its clips "Show" and "Hide".</summary>
public sealed class CellAnimation(Component cell)
{
    ClipPlayer? _animation;
    CanvasGroup? _canvasGroup;
    bool _hasMoved;

    CanvasGroup Group => _canvasGroup ??= cell.Get<CanvasGroup>() ?? throw new InvalidOperationException($"{cell} has no canvas group");
    ClipPlayer Player => _animation ??= cell.Get<ClipPlayer>() ?? throw new InvalidOperationException($"{cell} has no clips");

    public void SetAlpha(float alpha) => Group.Alpha = alpha;

    /// <summary>A cell that is used again may have been on its way in or out: it stands still at once.</summary>
    public void Settle()
    {
        if (!_hasMoved) return;
        PlayShow();
        if (Player["Show"] is { } show) show.Time = show.Length;
        _hasMoved = false;
    }

    public void PlayShow()
    {
        _hasMoved = true;
        // Hiding has switched the group off.
        Group.Enabled = true;
        Player.Play("Show");
    }

    public void Hide()
    {
        _hasMoved = true;
        Group.Enabled = false;
        Player.Play("Hide");
    }
}

/// <summary>Lets the cells of a list appear or go one after another.</summary>
static class Stagger
{
    /// <summary>Reads the step at each wait, so that a screen can hurry a running sequence.</summary>
    public static async Task Run<T>(IEnumerable<T> cells, Func<float> step, Action<T> action, CancellationToken token, bool waitFirst = true)
        where T : Component
    {
        foreach (var cell in cells)
        {
            if (waitFirst) await Wait.Seconds(step(), token);
            if (cell.IsAlive()) action(cell);
            if (!waitFirst) await Wait.Seconds(step(), token);
        }
    }

    /// <summary>Keeps the list from being dragged meanwhile, or for good.</summary>
    public static async Task WithoutDragging(RecyclingList scroller, Func<Task> sequence, bool staysFixed = false)
    {
        scroller.Scroll.Enabled = false;
        try
        {
            await sequence();
        }
        finally
        {
            if (scroller.IsAlive()) scroller.Scroll.Enabled = !staysFixed;
        }
    }
}
