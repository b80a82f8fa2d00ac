namespace Engine;

public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    /// <summary>Where the ray meets a plane through this point.</summary>
    public Vector3? Cut(Vector3 point, Vector3 normal)
    {
        var slope = Vector3.Dot(Direction, normal);
        if (MathF.Abs(slope) < 1e-9f) return null;
        return Origin + Direction * (Vector3.Dot(point - Origin, normal) / slope);
    }
}

/// <summary>
/// Shows the nodes of some layers. Cameras look along z without perspective and draw by depth, the lowest first;
/// what an upper one does not clear stays.
/// </summary>
public sealed class Camera : Component
{
    public static readonly Vector2 Screen = new(640, 1136);

    /// <summary>Half the height that it sees, in world units.</summary>
    public float Size { get; set { field = value; Place.NoteChange(); } } = 5.68f;
    public int Depth { get; set; }
    public LayerMask Layers { get; set; } = LayerMask.All;

    /// <summary>Fills the picture first; none: draws over what is there.</summary>
    public Color? Clear { get; set; }
    public bool IsMain { get; set; }

    /// <summary>
    /// The way into its picture, for a world that is seen from above or aslant: of two things in one order, the one further along
    /// lies behind. None: z decides. Interfaces keep to their tree.
    /// </summary>
    public Vector3? SortAxis { get; set; }

    /// <summary>Its picture, with all that lies below it, is out of focus.</summary>
    public bool Blurred { get; set; }

    public float Aspect => Pixels.X / Pixels.Y;

    /// <summary>Takes the picture in place of the screen: whenever something shows the target, or on <see cref="RenderOnce"/>.</summary>
    public RenderTarget? Target { get; set { field = value; Place.NoteChange(); } }

    /// <summary>The picture's size: that of the target, or the reference screen.</summary>
    public Vector2 Pixels => Target is { } target ? new(target.Width, target.Height) : Screen;

    /// <summary>The enabled camera with <see cref="IsMain"/> in the newest scene.</summary>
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

    /// <summary>Fractions of the picture, from the lower left.</summary>
    public Vector2 ToViewport(Vector3 world)
    {
        var seen = Vector3.Transform(world - Place.Position, Quaternion.Inverse(Place.Rotation));
        return new Vector2(seen.X / (2 * Size * Aspect) + .5f, seen.Y / (2 * Size) + .5f);
    }

    public Vector2 ToScreen(Vector3 world) => ToViewport(world) * Pixels;

    /// <summary>The world point at this place of the screen, so far in front of the camera.</summary>
    public Vector3 ToWorld(Vector2 screen, float z = 0)
    {
        var part = screen / Pixels - new Vector2(.5f);
        return Place.Position + Vector3.Transform(new Vector3(part.X * 2 * Size * Aspect, part.Y * 2 * Size, z), Place.Rotation);
    }

    /// <summary>Paints the target now, whether anything shows it or not.</summary>
    public void RenderOnce() => Display.RenderOnce(this);

    const int FramesToSettle = 8;
    Matrix3x2 _view;
    long _zoomedIn = -FramesToSettle;

    /// <summary>Pixels for a unit when all that was seen last had images of its own size; 0 before the first picture.</summary>
    internal float SharpScale { get; set; }

    /// <summary>It has come nearer or gone away just now, and may go on.</summary>
    internal bool IsZooming => Time.Frame < _zoomedIn + FramesToSettle;

    /// <summary>Whether the view has moved since the last picture.</summary>
    internal bool TrackView(in Matrix3x2 view)
    {
        var moved = view != _view;
        if ((view.M11, view.M12) != (_view.M11, _view.M12)) _zoomedIn = Time.Frame;
        _view = view;
        return moved;
    }

    public Ray Ray(Vector2 screen) => new(ToWorld(screen), Vector3.Transform(Vector3.UnitZ, Place.Rotation));
}
