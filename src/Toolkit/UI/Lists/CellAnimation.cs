namespace Shared.UI;

/// <summary>How a row of an animated list appears and goes: its canvas group and its clips "Show" and "Hide".</summary>
public sealed class CellAnimation(Component cell)
{
    ClipPlayer? _animation;
    CanvasGroup? _canvasGroup;
    bool _hasMoved;

    CanvasGroup Group => _canvasGroup ??= cell.Get<CanvasGroup>() ?? cell.Node.Add<CanvasGroup>();
    ClipPlayer Player => _animation ??= cell.Get<ClipPlayer>() ?? throw new InvalidOperationException($"{cell} has no clips");

    public bool IsAlive => cell.IsAlive();

    /// <summary>It has yet to appear.</summary>
    public bool IsWaiting { get; set; }

    public void SetAlpha(float alpha) => Group.Alpha = alpha;

    /// <summary>A cell that is used again may have been on its way in or out: that has ended, and it will appear in its turn.</summary>
    public void Wait()
    {
        IsWaiting = true;
        Player.Stop();
        Group.Enabled = true;
    }

    /// <summary>A cell that is used again may have been on its way in or out: it stands still at once.</summary>
    public void Settle()
    {
        IsWaiting = false;
        if (!_hasMoved) return;
        PlayShow();
        if (Player["Show"] is { } show) show.Time = show.Length;
        _hasMoved = false;
    }

    public void Appear()
    {
        SetAlpha(1);
        PlayShow();
    }

    public void PlayShow()
    {
        (_hasMoved, IsWaiting) = (true, false);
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

/// <summary>A row that appears and goes as a whole.</summary>
public interface IAnimatedRow
{
    CellAnimation Animation { get; }

    void SetAlpha(float alpha) => Animation.SetAlpha(alpha);
}
