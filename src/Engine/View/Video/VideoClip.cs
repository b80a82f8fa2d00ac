namespace Engine;

/// <summary>
/// A video: a template whose root is a <see cref="Film"/> with one animation clip.
/// It is rendered while it plays, so its file is tiny.
/// </summary>
public sealed class VideoClip(Template template)
{
    public string Name { get; } = template.Path[(template.Path.LastIndexOf('/') + 1)..];

    internal Template Template => template;
}

/// <summary>The root of a video's template.</summary>
public sealed class Film : Component
{
    /// <summary>The sound, which starts together with the animation.</summary>
    public Sound? Sound { get; set; }

    /// <summary>The size of the video, in pixels of the reference screen.</summary>
    public Vector2 Frame { get; set; } = Camera.Screen;
}
