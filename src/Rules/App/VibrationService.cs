/*
 * Passes requests for vibration to a replaceable vibrator, by default the device's haptics.
 */
namespace Ostra;

public enum VibrateType { None = 0, Heavy = 1, Medium = 2, Rigid = 3, Small = 4 }

public interface IVibrate
{
    void PlayVibrate(VibrateType type);
}

/// <summary>Makes the device vibrate, unless the player has switched that off.</summary>
public static class VibrationService
{
    public static IVibrate Vibrator { get; set; } = new HapticVibrate();

    public static void Play(VibrateType type)
    {
        // While no player options are loaded, vibration counts as switched on.
        if (Player.PlayerOption?.EnableVibration ?? true) Vibrator.PlayVibrate(type);
    }
}

public sealed class HapticVibrate : IVibrate
{
    public void PlayVibrate(VibrateType type)
    {
        // HapticKind counts from 0, so Heavy (1) becomes 0 and Small (4) becomes 3. None is
        // ignored.
        if (type is >= VibrateType.Heavy and <= VibrateType.Small) Haptics.Play((HapticKind)(type - VibrateType.Heavy));
    }
}
