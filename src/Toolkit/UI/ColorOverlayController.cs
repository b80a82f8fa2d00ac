namespace Shared.UI;

/// <summary>
/// Tints an image. Clips and code change the settings, which are applied at the end of the frame. Other images that share its material aren't affected.
/// </summary>
public abstract class ColorOverlayController : Component
{
    Material? _material;
    (Color, BlendMode, float) _shown;

    public Color OverlayColor { get; set; } = Color.White;
    public BlendMode BlendMode { get; set; }

    /// <summary>How much of the image's own colours remains visible, from 0 to 1.</summary>
    public float Transparency { get; set; }

    protected abstract Visual? Target { get; }

    protected override void OnLateUpdate()
    {
        if (Target is not { } target) return;
        var settings = (OverlayColor, BlendMode, Transparency);
        if (_material is null || target.Material != _material)
        {
            _material = target.Material?.Copy() ?? new();
            target.Material = _material;
        }
        else if (settings == _shown) return;
        _material.Color = Color.Lerp(OverlayColor, Color.White, Math.Clamp(Transparency, 0, 1));
        _material.Blend = BlendMode;
        _shown = settings;
    }
}

/// <summary>Tints the image on its own node.</summary>
public sealed class RendererColorOverlayController : ColorOverlayController
{
    protected override Visual? Target => field ??= Get<Visual>();
}

/// <summary>Tints an image that the template names.</summary>
public sealed class UIColorOverlayController : ColorOverlayController
{
    Visual _graphic = null!;

    protected override Visual? Target => _graphic;
}
