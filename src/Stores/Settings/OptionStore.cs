using Shared.Utility;

namespace Ostra.Stores;

public sealed record SetBgmVolumeAction(float Volume);
public sealed record SetSeVolumeAction(float Volume);
public sealed record SetVoiceVolumeAction(float Volume);
public sealed record SetVibrationAction(bool IsEnabled);
public sealed record SetHintDisplaySpeedAction(HintDisplaySpeedType Speed);
public sealed record SetStaminaFullNoticeAction(bool IsEnabled);
public sealed record SetPresentNoticeAction(bool IsEnabled);
public sealed record SetInfoNoticeAction(bool IsEnabled);

/// <summary>The player's options: sound, vibration, hints, notifications. Every change is saved at once.</summary>
public sealed class OptionStore : LazySingleton<OptionStore>, IRefreshedStore
{
    public PlayerOptionRecord Options { get; private set; } = null!;

    public void Initialize()
    {
        OptionAPI.Initialize();
        Options = OptionAPI.Get()!;
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<SetBgmVolumeAction>(action => Change(options => options.BgmVolume = action.Volume));
        bus.Register<SetSeVolumeAction>(action => Change(options => options.SeVolume = action.Volume));
        bus.Register<SetVoiceVolumeAction>(action => Change(options => options.VoiceVolume = action.Volume));
        bus.Register<SetVibrationAction>(action => Change(options => options.EnableVibration = action.IsEnabled));
        bus.Register<SetHintDisplaySpeedAction>(action => Change(options => options.HintDiplaySpeedType = (int)action.Speed));
        bus.Register<SetStaminaFullNoticeAction>(action => Change(options => options.EnableStaminaFullAnnounce = action.IsEnabled));
        bus.Register<SetInfoNoticeAction>(action => Change(options => options.EnableInfoExistsAnnounce = action.IsEnabled));
        // No screen publishes this action at present.
        bus.Register<SetPresentNoticeAction>(action => Change(options => options.EnablePresentExistsAnnounce = action.IsEnabled));
    }

    /// <summary>Saves the options. The volumes are also stored in the settings, where the next start finds them before it has read any other data.</summary>
    public void Save() => Change(_ => { });

    void Change(Action<PlayerOptionRecord> change)
    {
        OptionAPI.Change(change);
        Options = OptionAPI.Get()!;
        Settings.Set(SettingKeys.BgmVolume, Options.BgmVolume);
        Settings.Set(SettingKeys.SeVolume, Options.SeVolume);
        Settings.Set(SettingKeys.VoiceVolume, Options.VoiceVolume);
    }
}
