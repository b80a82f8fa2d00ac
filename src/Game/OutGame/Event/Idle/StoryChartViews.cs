namespace Ostra.OutGame.Event.Idle;

/// <summary>A node of a chart, to which lines lead.</summary>
public abstract class GraphNodeView : Component
{
    Text _nodeText = null!;
    protected CommonButton _nodeButton = null!;

    public CommonButton NodeButton => _nodeButton;

    /// <summary>Where lines enter and leave, relative to the middle of the chart's upper edge.</summary>
    public Vector2 Top => Box.Anchored;
    public Vector2 Bottom => Box.Anchored - new Vector2(0, Box.Height);

    protected void SetText(string text) => _nodeText.Value = text;
}

/// <summary>A chapter: completed, still locked, or being ridden for the first time or again.</summary>
public sealed class StoryChartNodeView : GraphNodeView
{
    Text _lockText = null!;
    [States("Clear", "Now", "Again", "Lock")]
    ClipPlayer _stateAnimation = null!;

    public StoryChartNodeDto Chapter { get; private set; } = null!;

    public void Setup(StoryChartNodeDto chapter)
    {
        Chapter = chapter;
        SetText(chapter.Title);
        _lockText.Node.Active = !chapter.IsUnlocked && chapter.LockText.Length > 0;
        _lockText.Value = chapter.LockText;
        _nodeButton.SetInteractable(chapter.IsCleared);
        ShowState();
    }

    void ShowState() => _stateAnimation.Play((Chapter.IsCleared, Chapter.IsCurrent) switch
    {
        (true, true) => "Again",
        (true, false) => "Clear",
        (false, true) => "Now",
        _ => "Lock",
    });

    /// <summary>The chart of the other course is created while it is hidden. Its animations only start when it is shown.</summary>
    protected override void OnShow()
    {
        if (Chapter is not null) ShowState();
    }
}

/// <summary>A line from one chapter to the next.</summary>
public sealed class GraphLineView : Component
{
    Image _line = null!, _glow = null!;
    Color _lockLineColor;

    public void Connect(Vector2 from, Vector2 to, bool isOpen)
    {
        var offset = to - from;
        Box.Anchored = (from + to) / 2;
        Box.Height = offset.Length();
        Place.LocalAngles = new(0, 0, MathF.Atan2(offset.Y, offset.X) * 180 / MathF.PI + 90);
        _glow.Node.Active = isOpen;
        if (!isOpen) _line.Color = _lockLineColor;
    }
}

/// <summary>A gauge with the current and the maximum count.</summary>
public sealed class ProgressGaugeView : Component
{
    Text _currentCountText = null!, _maxCountText = null!;
    Image _gaugeImage = null!;

    public void Setup(int current, int max)
    {
        _currentCountText.Value = $"{current}";
        _maxCountText.Value = $"{max}";
        _gaugeImage.Fill = max > 0 ? (float)current / max : 0;
    }
}
