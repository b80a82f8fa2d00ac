namespace Engine;

/// <summary>
/// A film: a template whose root is a <see cref="Film"/> with one clip. It is played live, so it is sharp at any size
/// and weighs a few lines.
/// </summary>
public sealed class VideoClip(Template template)
{
    public string Name { get; } = template.Path[(template.Path.LastIndexOf('/') + 1)..];

    internal Template Template => template;
}

/// <summary>The root of a film's template.</summary>
public sealed class Film : Component
{
    /// <summary>Begins with the picture.</summary>
    public Sound? Sound { get; set; }

    /// <summary>Of the picture, in pixels.</summary>
    public Vector2 Frame { get; set; } = Camera.Screen;
}
