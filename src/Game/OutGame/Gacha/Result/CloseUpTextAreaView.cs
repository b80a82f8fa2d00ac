using Shared.Audio;

namespace Ostra.OutGame.Gacha;

/// <summary>Shows what one of the rarest couriers says, before the player sees who it is.</summary>
public sealed class CloseUpTextAreaView : SimpleViewBase
{
    const string ShowAnimationKey = "Show";

    [States(ShowAnimationKey)]
    ClipPlayer _animation = null!;
    Image _imageText01 = null!, _imageText02 = null!;
    string _voicePath = "";
    IDisposable? _voice;

    public ClipPlayer Animation => _animation;
    public bool IsVoiceFinish { get; private set; } = true;

    public static string VoiceOf(int uniqId) => string.Format(SoundCatalogue.Voice.Skill, ResourceLoader.GetCharacterKey(uniqId));

    public override void Setup() { }

    public void Setup(ICharacterEntity? character)
    {
        if (character is null) Setup("", null, null);
        else Setup(VoiceOf(character.UniqId), ResourceLoader.LoadCharacterGachaText(character.UniqId), character);
    }

    public void SetupAwakened(int uniqId, int rarity) =>
        Setup(string.Format(SoundCatalogue.Voice.Skill, ResourceLoader.GetCharacterRarityKey(uniqId, rarity)),
            ResourceLoader.LoadAwakenedCharacterGachaText(uniqId, rarity), CharacterMasterAPI.GetCharacterEntity(uniqId));

    void Setup(string voicePath, Sprite? words, ICharacterEntity? speaker)
    {
        _voicePath = voicePath;
        IsVoiceFinish = true;
        var line = speaker is null ? "" : LocalizedText.Get($"close-up-line-{speaker.CharacterId}");
        foreach (var image in (ReadOnlySpan<Image>)[_imageText01, _imageText02]) PaintedName.Show(image, words, line);
    }

    /// <summary>Called by the clip. A voice that can't be played counts as finished.</summary>
    public void PlayVoiceSE()
    {
        if (_voicePath.Length == 0) return;
        IsVoiceFinish = false;
        _voice?.Dispose();
        _voice = AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Voice.Voice1, _voicePath, false)
            .Subscribe(_ => { }, _ => IsVoiceFinish = true).AddTo(this);
    }

    public void Skip()
    {
        _voice?.Dispose();
        if (_animation[ShowAnimationKey] is { } show) show.Time = show.Length;
        AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Voice.Voice1);
        IsVoiceFinish = true;
    }
}
