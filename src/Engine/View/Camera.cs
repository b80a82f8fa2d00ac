namespace Engine;

public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    /// <summary>Returns where the ray meets the plane through this point, or null if it runs parallel to it.</summary>
    public Vector3? IntersectPlane(Vector3 point, Vector3 normal)
    {
        var slope = Vector3.Dot(Direction, normal);
        if (MathF.Abs(slope) < 1e-9f) return null;
        return Origin + Direction * (Vector3.Dot(point - Origin, normal) / slope);
    }
}

/// <summary>
/// Shows the nodes of some layers, looking along its z axis without perspective. Cameras draw in order of
/// their depth, the lowest first. Unless <see cref="Clear"/> is set, they draw over what is already there.
/// </summary>
public sealed class Camera : Component
{
    public static readonly Vector2 Screen = new(640, 1136);

    /// <summary>Half the height that it sees, in world units.</summary>
    public float Size { get; set { field = value; Place.NoteChange(); } } = 5.68f;
    public int Depth { get; set; }
    public LayerMask Layers { get; set; } = LayerMask.All;

    /// <summary>The colour with which the picture is filled first, or null to keep what is there.</summary>
    public Color? Clear { get; set; }
    public bool IsMain { get; set; }

    /// <summary>
    /// The direction away from the viewer, for a world that is seen from above or at an angle: of two things with the same order, the
    /// one further along this axis lies behind. If null, z decides. Has no effect within canvases, which are drawn in tree order.
    /// </summary>
    public Vector3? SortAxis { get; set; }

    /// <summary>Whether to blur its picture, together with everything drawn before it.</summary>
    public bool Blurred { get; set; }

    public float Aspect => Pixels.X / Pixels.Y;

    /// <summary>Where to draw instead of the screen. The target is painted whenever something shows it.</summary>
    public RenderTarget? Target { get; set { field = value; Place.NoteChange(); } }

    /// <summary>The picture's size: that of the target, or the reference screen.</summary>
    public Vector2 Pixels => Target is { } target ? new(target.Width, target.Height) : Screen;

    /// <summary>The enabled camera with <see cref="IsMain"/> in the newest scene that has one, or null.</summary>
    public static Camera? Main
    {
        get
        {
            for (var i = Scenes.All.Count - 1; i >= 0; i--)
                foreach (var node in Scenes.All[i].Nodes)
                    if (node.Active && FindMain(node) is { } camera) return camera;
            return null;
        }
    }

    static Camera? FindMain(Node node)
    {
        if (node.Get<Camera>() is { Enabled: true, IsMain: true } here) return here;
        foreach (var child in node.Children)
            if (child.Active && FindMain(child) is { } camera) return camera;
        return null;
    }

    /// <summary>Converts a position to fractions of the picture, from its lower left corner.</summary>
    public Vector2 ToViewport(Vector3 world)
    {
        var seen = Vector3.Transform(world - Place.Position, Quaternion.Inverse(Place.Rotation));
        return new Vector2(seen.X / (2 * Size * Aspect) + .5f, seen.Y / (2 * Size) + .5f);
    }

    public Vector2 ToScreen(Vector3 world) => ToViewport(world) * Pixels;

    /// <summary>Returns the world position of a screen position, at this distance in front of the camera.</summary>
    public Vector3 ToWorld(Vector2 screen, float z = 0)
    {
        var offset = screen / Pixels - new Vector2(.5f);
        return Place.Position + Vector3.Transform(new Vector3(offset.X * 2 * Size * Aspect, offset.Y * 2 * Size, z), Place.Rotation);
    }

    /// <summary>How long the camera counts as zooming after its scale has changed.</summary>
    const int ZoomTimeoutFrames = 8;
    long _lastZoomFrame = -ZoomTimeoutFrames;

    /// <summary>
    /// The scale for which the current images were made, in pixels per world unit. Differs from
    /// the actual scale during a zoom, and until new images are ready. 0 before the first frame.
    /// </summary>
    internal float SharpScale { get; set; }

    /// <summary>Whether the camera has zoomed within the last few frames, and so will probably go on.</summary>
    internal bool IsZooming => Time.Frame < _lastZoomFrame + ZoomTimeoutFrames;

    /// <summary>The matrix from the world to the pixels of the picture, in the last frame.</summary>
    internal Matrix3x2 View { get; private set; }

    /// <summary>Stores the view, and returns whether it has changed since the last call.</summary>
    internal bool TrackView(in Matrix3x2 view)
    {
        var moved = view != View;
        if ((view.M11, view.M12) != (View.M11, View.M12)) _lastZoomFrame = Time.Frame;
        View = view;
        return moved;
    }

    public Ray Ray(Vector2 screen) => new(ToWorld(screen), Vector3.Transform(Vector3.UnitZ, Place.Rotation));
}
