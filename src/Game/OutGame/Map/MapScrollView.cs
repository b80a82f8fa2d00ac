namespace Ostra.OutGame.Map;

/// <summary>Handles swipes over the whole screen, and provides the scroll position. The map itself never moves: its camera follows this position.</summary>
public sealed class MapScrollView : SimpleViewBase
{
    const float PixelsPerUnit = 100, TallScreenAspect = 1.5f, TallScreenPadding = -36.1f;

    Box _scrollCanvas = null!, _inputAreaTransform = null!;
    Column _scrollContentVerticalLayoutGroup = null!;
    ScrollArea _scrollRect = null!;
    readonly ReactiveProperty<float> _scrollPositionY = new();
    bool _canSwipe;

    /// <summary>The height of the whole map, in world units.</summary>
    public float ScrollHeight { get; private set; }

    /// <summary>0 at the foot of the map, falling as the player looks up.</summary>
    public ReadOnlyReactiveProperty<float> ScrollPositionY => _scrollPositionY;
    public float GetCanvasHeight => _scrollCanvas.Height;

    protected override void OnCreate() => SetSwipe(false);

    public override void Setup()
    {
        var aspect = Camera.Screen.Y / Camera.Screen.X;
        if (aspect >= TallScreenAspect)
            _scrollContentVerticalLayoutGroup.Padding =
                _scrollContentVerticalLayoutGroup.Padding with { Top = (int)(aspect * TallScreenPadding) };
        MapCameraHolder.Instance.ScrollArea = _scrollRect;
        // While the map glides, the scroll area moves after EveryUpdate: without Moved, the camera would be a frame late.
        Observable.Merge(Node.EveryUpdate(), _scrollRect.Moved).Where(_ => _canSwipe).Subscribe(_ => Follow()).AddTo(this);
    }

    public void SetScrollTapAreaHeight(float height)
    {
        ScrollHeight = height;
        _inputAreaTransform.Height = height * PixelsPerUnit;
    }

    /// <param name="height">Where in the world the middle of the screen should be, as far as the map reaches.</param>
    public void SetForceScrollPosition(float height) => _scrollPositionY.Value = -ScrollTo(height);

    /// <summary>Scrolls smoothly to this height in the world.</summary>
    public void SetForceScrollPosition(float height, float seconds) =>
        Tween.Value(_scrollPositionY.Value, -ScrollTo(height), seconds, y => _scrollPositionY.Value = y).Ease(Ease.OutQuad).Of(Node);

    public void SetSwipe(bool canSwipe) => _scrollRect.Enabled = _canSwipe = canSwipe;

    void Follow() => _scrollPositionY.Value = -(_scrollRect.Range.Y - _scrollRect.Offset.Y) / PixelsPerUnit;

    float ScrollTo(float height)
    {
        var range = _scrollRect.Range.Y;
        var pixels = Math.Clamp(MathF.Round(height * PixelsPerUnit), 0, range);
        _scrollRect.Offset = new(0, range - pixels);
        return pixels / PixelsPerUnit;
    }
}
