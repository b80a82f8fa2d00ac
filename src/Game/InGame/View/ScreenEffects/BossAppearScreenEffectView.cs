using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>Shows the entrance of a boss, with its name. The player can skip it if the caller allows that.</summary>
public class BossAppearScreenEffectView : StandCharacterScreenEffectView
{
    // Seconds until the boss speaks, and until it lands.
    const float VoiceDelay = 2.2f, AppearSoundDelay = 4.05f;

    CommonButton _skipButton = null!;
    List<Image> _nameImages = [];
    Text? _prefixLevelText, _levelText, _difficultyLevelText;
    readonly CancellationTokenSource _skip = new();
    string _voicePath = "";

    protected override string OpeningSound => SoundCatalogue.Se.PuzzleBossBattleStart;
    /// <summary>Names of sounds that an event has for itself; "0" means that it has none.</summary>
    protected virtual string? OwnOpeningSound => null;
    protected virtual string? OwnLandingSound => null;

    public void Setup(BossAppearance boss, bool canSkip)
    {
        Setup(boss.CharacterUniqId, isEnemy: true);
        PutName(ResourceLoader.LoadCutInNameTextSprite(boss.CharacterUniqId));
        ShowLevel(boss.EventNumber, boss.EventLabel);
        Prepare($"Audio/Voice/Boss/{ResourceLoader.GetCharacterKey(boss.CharacterUniqId)}_boss", canSkip);
    }

    /// <summary>Sets up an entrance with a picture and a voice made for one stage.</summary>
    public void Setup(BossIntroduction boss, bool canSkip)
    {
        Setup(boss.CharacterUniqId, isEnemy: true);
        Put(ResourceLoader.LoadCutInSkillImageByKey(boss.ImageId), _charaImages);
        PutName(ResourceLoader.LoadCutInNameTextSprite(boss.ImageId));
        ShowLevel(boss.EventNumber, "");
        Prepare(boss.VoiceId is "" or "0" ? "" : "Audio/Voice/Boss/" + boss.VoiceId, canSkip);
    }

    protected void PutName(Sprite? painted)
    {
        foreach (var image in _nameImages)
            PaintedName.Show(image, painted, CharacterMasterAPI.GetCharacterEntity(CharacterId)?.SkinName ?? "");
    }

    void ShowLevel(int level, string label)
    {
        if (_prefixLevelText is null || _levelText is null || _difficultyLevelText is null) return;
        var hasLabel = label.Length > 0;
        var showsNumber = level > 0 && !hasLabel;
        _prefixLevelText.Node.Active = showsNumber;
        _levelText.Node.Active = showsNumber;
        _difficultyLevelText.Node.Active = hasLabel;
        _levelText.Value = level.ToString();
        _difficultyLevelText.Value = label;
    }

    protected void Prepare(string voicePath, bool canSkip)
    {
        _voicePath = voicePath;
        _skipButton.Node.Active = canSkip;
        _skipButton.OnClickOnce.Subscribe(_ => _skip.Cancel()).AddTo(this);
        // Prepare the images of the boss while the warning is shown.
        Display.Prepare(Node);
    }

    public override async Task Show()
    {
        BattleSound.Play("SE", OpeningSound, OwnOpeningSound);
        if (_voicePath.Length > 0) Later.Call(VoiceDelay, () => BattleSound.Play(SoundCatalogue.Group.Voice.Voice1, _voicePath), Node);
        Later.Call(AppearSoundDelay, () => BattleSound.Play(SoundCatalogue.Group.Se.InGameCommon, SoundCatalogue.Se.PuzzleBossAppear, OwnLandingSound), Node);
        try
        {
            await _animation.PlayAsTask("Show", _skip.Token);
        }
        catch (OperationCanceledException)
        {
            AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Voice.Voice1);
        }
        if (this.IsAlive()) Finish();
    }

    protected override void OnDestroy() => _skip.Dispose();
}
