namespace Engine;

/// <summary>
/// The root of an interface. With a camera, it fills that camera's view and follows
/// it; without one, it stands in the world. Everything below it is drawn as one item.
/// </summary>
public sealed class Canvas : Component
{
    /// <summary>How far in front of its camera the canvas lies, in world units.</summary>
    const float CameraDistance = 10;

    /// <summary>What the canvas was last adapted to: a number that changes with the camera's place, and the camera's size and proportions.</summary>
    (uint Place, float Size, float Aspect) _followedView;

    public Camera? Camera { get; set { field = value; RestartFollowing(); } }

    /// <summary>The size that is visible at least, in units of the interface.</summary>
    public Vector2 Reference { get; set { field = value; RestartFollowing(); } } = Camera.Screen;
    public string? SortLayer { get; set { field = value; SortRank = Layers.Order(value); } }
    internal int SortRank { get; private set; }
    public int Order { get; set; }

    protected internal override void OnCreate() => Bind();

    internal void Bind()
    {
        Node.MakeBox();
        Node.Canvas = this;
        RestartFollowing();
    }

    void RestartFollowing()
    {
        _followedView = default;
        if (Node?.Canvas == this) FollowCamera();
    }

    internal void FollowCamera()
    {
        if (Camera is not { IsGone: false } camera) return;
        var view = (camera.Place.Refresh(), camera.Size, camera.Aspect);
        if (_followedView == view) return;
        _followedView = view;
        var height = MathF.Max(Reference.Y, Reference.X / camera.Aspect);
        var scale = 2 * camera.Size / height;
        // Setting local values from the camera's world values works because a
        // canvas usually has no parent, or one that is neither scaled nor rotated.
        Node.Box!.Size = new Vector2(height * camera.Aspect, height);
        Place.LocalScale = new Vector3(scale);
        Place.LocalRotation = camera.Place.Rotation;
        Place.Position = camera.ToWorld(camera.Pixels / 2, CameraDistance);
    }
}

/// <summary>
/// Fades everything below it, disables its controls, or lets taps through. The three
/// settings are independent. While the component is disabled, none of them applies.
/// </summary>
public sealed class CanvasGroup : Component
{
    public float Alpha { get; set; } = 1;

    /// <summary>If false, the controls below are greyed out and ignore taps.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>If false, taps go through to what lies behind.</summary>
    public bool Blocks { get; set; } = true;
}
