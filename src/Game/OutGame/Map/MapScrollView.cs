namespace Ostra.OutGame.Map;

/// <summary>
/// Catches the swipes over the whole screen and tells how high the player looks. The map itself never moves: its camera follows.
/// </summary>
public sealed class MapScrollView : SimpleViewBase
{
    const float Unit = 100, TallScreen = 1.5f, PaddingOfTallScreens = -36.1f;

    Box _scrollCanvas = null!, _inputAreaTransform = null!;
    Column _scrollContentVerticalLayoutGroup = null!;
    ScrollArea _scrollRect = null!;
    readonly ReactiveProperty<float> _scrollPositionY = new();
    bool _canSwipe;

    /// <summary>Of the whole map, in units of the world.</summary>
    public float ScrollHeight { get; private set; }

    /// <summary>0 at the foot of the map, falling as the player looks up.</summary>
    public ReadOnlyReactiveProperty<float> ScrollPositionY => _scrollPositionY;
    public float GetCanvasHeight => _scrollCanvas.Height;

    protected override void OnCreate() => SetSwipe(false);

    public override void Setup()
    {
        var aspect = Camera.Screen.Y / Camera.Screen.X;
        if (aspect >= TallScreen)
            _scrollContentVerticalLayoutGroup.Padding =
                _scrollContentVerticalLayoutGroup.Padding with { Top = (int)(aspect * PaddingOfTallScreens) };
        MapCameraHolder.Instance.ScrollArea = _scrollRect;
        Node.EveryUpdate().Where(_ => _canSwipe).Subscribe(_ => Follow()).AddTo(this);
    }

    public void SetScrollTapAreaHeight(float height)
    {
        ScrollHeight = height;
        _inputAreaTransform.Height = height * Unit;
    }

    /// <param name="height">Where in the world the middle of the screen should be, as far as the map reaches.</param>
    public void SetForceScrollPosition(float height) => _scrollPositionY.Value = -Reach(height);

    /// <summary>The camera glides there.</summary>
    public void SetForceScrollPosition(float height, float seconds) =>
        Tween.Value(_scrollPositionY.Value, -Reach(height), seconds, y => _scrollPositionY.Value = y).Ease(Ease.OutQuad).Of(Node);

    public void SetSwipe(bool canSwipe) => _scrollRect.Enabled = _canSwipe = canSwipe;

    /// <summary>Whole pixels: everything on the map is painted as it lies, and nothing trembles.</summary>
    void Follow() => _scrollPositionY.Value = -MathF.Round(_scrollRect.Range.Y - _scrollRect.Offset.Y) / Unit;

    float Reach(float height)
    {
        var range = _scrollRect.Range.Y;
        var pixels = Math.Clamp(MathF.Round(height * Unit), 0, range);
        _scrollRect.Offset = new(0, range - pixels);
        return pixels / Unit;
    }
}
