namespace Ostra.Stores;

/// <summary>The grid of a hideout's floor, and the behaviour of its camera. Only the debug panel changes these settings.</summary>
/// <param name="Theta">How far each row of cells leans to the right, in degrees.</param>
/// <param name="Width">The width of a cell, in world units.</param>
/// <param name="Height">The height of a cell, in world units.</param>
/// <param name="BackGroundHigh">The height of the wall, in world units.</param>
/// <param name="MoveSpeed">How fast the room follows a drag. At 3.5, it moves exactly as far as the finger.</param>
/// <param name="CameraFlickSpeed">How far the camera glides after a flick, in units per pixel of the finger's last step.</param>
/// <param name="PitchSpeed">How much the view zooms for each pixel of a pinch, in the unit of MinPitch.</param>
/// <param name="MinPitch">Half the height of the view when zoomed in as far as possible.</param>
/// <param name="MaxPitch">Half the height of the view at normal zoom.</param>
public sealed record RoomSettings(
    float Theta = 32.005f, float Width = 2, float Height = 1, int XSize = 40, int YSize = 29, float BackGroundHigh = 14.6f,
    float MoveSpeed = 3.5f, float CameraFlickSpeed = .1f, float PitchSpeed = .045f, float MinPitch = 5, float MaxPitch = 21.8f)
{
    public static RoomSettings Current { get; set; } = new();

    /// <summary>How far a point moves to the right for each unit of its height.</summary>
    public float Slant { get; } = MathF.Tan(Theta * MathF.PI / 180);
}
