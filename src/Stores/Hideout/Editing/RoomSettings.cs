namespace Ostra.Stores;

/// <summary>How the floor of a hideout is cut into cells, and how its camera moves. Only developers change it.</summary>
/// <param name="Theta">How far each row of cells leans to the right, in degrees.</param>
/// <param name="Width">Of a cell.</param>
/// <param name="Height">Of a cell.</param>
/// <param name="BackGroundHigh">The height of the wall.</param>
/// <param name="MoveSpeed">At 3.5 the room stays under the finger.</param>
/// <param name="CameraFlickSpeed">How far a throw goes, in units for each pixel of its last step.</param>
/// <param name="PitchSpeed">How much nearer the view comes for each pixel that two fingers part.</param>
/// <param name="MinPitch">Half the height of the nearest view.</param>
/// <param name="MaxPitch">Half the height of the usual view.</param>
public sealed record RoomSettings(
    float Theta = 32.005f, float Width = 2, float Height = 1, int XSize = 40, int YSize = 29, float BackGroundHigh = 14.6f,
    float MoveSpeed = 3.5f, float CameraFlickSpeed = .1f, float PitchSpeed = .045f, float MinPitch = 5, float MaxPitch = 21.8f)
{
    public static RoomSettings Current { get; set; } = new();

    /// <summary>How much further right a point lies for each unit of its height.</summary>
    public float Slant { get; } = MathF.Tan(Theta * MathF.PI / 180);
}
