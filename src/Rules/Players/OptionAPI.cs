/*
 * Reads and changes the player's single option record. The getters also work before that record
 * exists, because they fall back to the values that Initialize stores: full volume, quick hints
 * and the switches on. A changed default therefore has to be changed in both places.
 */
namespace Ostra;

public enum HintDisplaySpeedType { Never = 0, Slow = 1, Quick = 2 }

/// <summary>What the player has set: sound, vibration, hints, notices.</summary>
public static class OptionAPI
{
    public static PlayerOptionRecord? Get() => Player.PlayerOption;
    public static float GetBgmVolume() => Get()?.BgmVolume ?? 1;
    public static float GetSeVolume() => Get()?.SeVolume ?? 1;
    public static float GetVoiceVolume() => Get()?.VoiceVolume ?? 1;
    public static bool IsVibrationEnabled() => Get()?.EnableVibration ?? true;
    public static HintDisplaySpeedType GetHintDisplaySpeed() =>
        (HintDisplaySpeedType)(Get()?.HintDiplaySpeedType ?? (int)HintDisplaySpeedType.Quick);
    public static bool IsStaminaFullAnnounceEnabled() => Get()?.EnableStaminaFullAnnounce ?? true;
    public static bool IsInfoExistsAnnounceEnabled() => Get()?.EnableInfoExistsAnnounce ?? true;

    public static void Initialize()
    {
        // Keeps the player's own settings when this runs again.
        if (Get() is not null) return;
        Store.Save(new PlayerOptionRecord
        {
            Id = 1, BgmVolume = 1, SeVolume = 1, VoiceVolume = 1, EnableVibration = true,
            HintDiplaySpeedType = (int)HintDisplaySpeedType.Quick,
            EnableStaminaFullAnnounce = true, EnablePresentExistsAnnounce = true, EnableInfoExistsAnnounce = true,
        });
    }

    public static void Change(Action<PlayerOptionRecord> change)
    {
        // Creates the record if necessary, so that the Get() below finds one to pass to the store.
        Initialize();
        Store.Change(Get(), change);
    }
}
