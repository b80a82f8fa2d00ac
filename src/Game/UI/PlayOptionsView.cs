using Ostra.Stores;
using Shared.Audio;

namespace Ostra.UI;

/// <summary>The settings for sound, hints and vibration. Changes apply at once.</summary>
public sealed class PlayOptionsView : Component
{
    Slider _bgmVolumeSlider = null!, _seVolumeSlider = null!, _voiceVolumeSlider = null!;

    /// <summary>Never, slow, quick.</summary>
    TabStrip _hintSpeeds = null!;
    Toggle _vibrationToggle = null!;
    Node _enableVibrationOnlyUis = null!;

    public void Setup()
    {
        BindVolume(_bgmVolumeSlider, SoundCatalogue.Group.Bgm.Root, OptionAPI.GetBgmVolume(), volume => new SetBgmVolumeAction(volume));
        BindVolume(_seVolumeSlider, SoundCatalogue.Group.Se.Root, OptionAPI.GetSeVolume(), volume => new SetSeVolumeAction(volume));
        BindVolume(_voiceVolumeSlider, SoundCatalogue.Group.Voice.Root, OptionAPI.GetVoiceVolume(),
            volume => new SetVoiceVolumeAction(volume));
        _hintSpeeds.Open((int)OptionAPI.GetHintDisplaySpeed());
        _hintSpeeds.Opened.Subscribe(speed => EventBus.Instance.Publish(new SetHintDisplaySpeedAction((HintDisplaySpeedType)speed)))
            .AddTo(this);
        _vibrationToggle.SetSilently(OptionAPI.IsVibrationEnabled());
        _vibrationToggle.Changed.WithSe(SoundCatalogue.Se.Select).Subscribe(isOn => EventBus.Instance.Publish(new SetVibrationAction(isOn)))
            .AddTo(this);
        Haptics.IsAvailable.Subscribe(isThere => _enableVibrationOnlyUis.Active = isThere).AddTo(this);
    }

    /// <summary>Applies the volume while the slider moves, and saves it on release.</summary>
    void BindVolume<T>(Slider slider, string group, float volume, Func<float, T> keep)
    {
        slider.Value = volume;
        slider.Changed.Subscribe(value => AudioMixerOperator.Instance.ChangeMixerVolume(group, value)).AddTo(this);
        slider.Released.Subscribe(value => EventBus.Instance.Publish(keep(value))).AddTo(this);
    }
}
