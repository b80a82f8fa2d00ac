namespace Shared.UI;

/// <summary>Lets a row of an animated list appear and disappear, with its canvas group and its clips "Show" and "Hide".</summary>
public sealed class CellAnimation(Component cell)
{
    ClipPlayer? _animation;
    CanvasGroup? _canvasGroup;
    bool _hasPlayed;

    CanvasGroup Group => _canvasGroup ??= cell.Get<CanvasGroup>() ?? cell.Node.Add<CanvasGroup>();
    ClipPlayer Player => _animation ??= cell.Get<ClipPlayer>() ?? throw new InvalidOperationException($"{cell} has no clips");

    public bool IsAlive => cell.IsAlive();

    /// <summary>Whether the row has yet to appear.</summary>
    public bool IsWaiting { get; set; }

    public void SetAlpha(float alpha) => Group.Alpha = alpha;

    /// <summary>Prepares the row to appear later. If the cell is reused, this ends an animation that may still be running.</summary>
    public void Wait()
    {
        IsWaiting = true;
        Player.Stop();
        Group.Enabled = true;
    }

    /// <summary>Shows the row at once. If the cell is reused, this ends an animation that may still be running.</summary>
    public void Settle()
    {
        IsWaiting = false;
        if (!_hasPlayed) return;
        PlayShow();
        if (Player["Show"] is { } show) show.Time = show.Length;
        _hasPlayed = false;
    }

    public void Appear()
    {
        SetAlpha(1);
        PlayShow();
    }

    public void PlayShow()
    {
        _hasPlayed = true;
        IsWaiting = false;
        // Hide has disabled the group.
        Group.Enabled = true;
        Player.Play("Show");
    }

    public void Hide()
    {
        _hasPlayed = true;
        Group.Enabled = false;
        Player.Play("Hide");
    }
}

/// <summary>A row that is animated as a whole.</summary>
public interface IAnimatedRow
{
    CellAnimation Animation { get; }

    void SetAlpha(float alpha) => Animation.SetAlpha(alpha);
}
