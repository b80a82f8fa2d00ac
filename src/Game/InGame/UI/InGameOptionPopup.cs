using Ostra.Stores;
using Shared.Audio;

namespace Ostra.InGame.UI;

/// <summary>The pause: sound, hints, and the way out. What is changed counts at once.</summary>
public sealed class InGameOptionPopup : BasePopup
{
    const int ClickGuard = 1000;

    Slider _bgmVolumeSlider = null!, _seVolumeSlider = null!, _voiceVolumeSlider = null!;
    Toggle _hintDisplayNeverToggle = null!, _hintDisplaySlowToggle = null!, _hintDisplayQuickToggle = null!;
    CommonTextButton _closeButton = null!, _escapeButton = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    /// <param name="canRetire">The first lessons cannot be given up.</param>
    public new void Setup(bool canRetire)
    {
        BindVolume(_bgmVolumeSlider, SoundCatalogue.Group.Bgm.Root, OptionAPI.GetBgmVolume(), volume => new SetBgmVolumeAction(volume));
        BindVolume(_seVolumeSlider, SoundCatalogue.Group.Se.Root, OptionAPI.GetSeVolume(), volume => new SetSeVolumeAction(volume));
        BindVolume(_voiceVolumeSlider, SoundCatalogue.Group.Voice.Root, OptionAPI.GetVoiceVolume(), volume => new SetVoiceVolumeAction(volume));
        BindHints();
        _escapeButton.Setup("", "", ClickGuard);
        _escapeButton.SetInteractable(canRetire);
        if (canRetire) _escapeButton.OnClickOnce.Subscribe(_ =>
        {
            EventBus.Instance.Publish(new GameOverMessage(GameEndReason.Escape));
            Hide();
        }).AddTo(this);
        _closeButton.Setup("", "", ClickGuard);
        _closeButton.SetSeEnabled(false);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        EventBus.Instance.Publish(new PauseTimerMessage());
        Show();
    }

    /// <summary>Heard while it moves, kept when it is let go.</summary>
    void BindVolume<T>(Slider slider, string group, float volume, Func<float, T> keep)
    {
        slider.Value = volume;
        slider.Changed.Subscribe(value => AudioMixerOperator.Instance.ChangeMixerVolume(group, value)).AddTo(this);
        slider.Released.Subscribe(value => EventBus.Instance.Publish(keep(value))).AddTo(this);
    }

    void BindHints()
    {
        var group = new ToggleGroup();
        foreach (var (toggle, speed) in new[]
        {
            (_hintDisplayNeverToggle, HintDisplaySpeedType.Never), (_hintDisplaySlowToggle, HintDisplaySpeedType.Slow), (_hintDisplayQuickToggle, HintDisplaySpeedType.Quick),
        })
        {
            toggle.Group = group;
            if (OptionAPI.GetHintDisplaySpeed() == speed) toggle.SetSilently(true);
            toggle.Changed.Where(static isOn => isOn).Subscribe(_ => EventBus.Instance.Publish(new SetHintDisplaySpeedAction(speed))).AddTo(this);
        }
    }
}
