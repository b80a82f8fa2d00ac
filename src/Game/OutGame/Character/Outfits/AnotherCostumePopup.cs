using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>Presents a courier in an outfit that the player has just received. A tap closes it once the courier has spoken.</summary>
public sealed class AnotherCostumePopup : BasePopup
{
    const string Entrance = "Show_CharaView";

    [States(Entrance)]
    ClipPlayer _animation = null!;
    CommonButton _tapArea = null!;
    Image _realCharaImage = null!, _realCharaShadowImage = null!;
    RawImage _characterView = null!;
    Text _nameText = null!, _ownerText = null!, _lineText = null!;

    /// <summary>One per courier colour, in the order of <see cref="PieceColor"/>.</summary>
    Color[] _shadowColors = [];
    UIViewer? _viewer;
    bool _hasEntered;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _tapArea;

    public void Setup(AnotherCostumeEffectDto outfit)
    {
        if (outfit.AnotherCostume is not { } costume)
        {
            HideImmediately();
            return;
        }
        ShowOutfit(outfit, costume);
        _tapArea.CanAnswer = () => _hasEntered && !AudioMixerOperator.Instance.IsPlaying(SoundCatalogue.Group.Voice.Voice1);
        _tapArea.OnClickOnce.Subscribe(_ =>
        {
            Hide();
            EventBus.Instance.Publish(new ShowTutorialAction(TutorialType.AnotherCostumeTutorial));
        }).AddTo(this);
        Show();
        Node.Run(() => EnterAsync(outfit));
    }

    void ShowOutfit(AnotherCostumeEffectDto outfit, IAnotherCostumeEntity costume)
    {
        var uniqId = outfit.Character.UniqId;
        _realCharaImage.Sprite = _realCharaShadowImage.Sprite = ResourceLoader.LoadCharacterRealSprite(uniqId,
            costume.AnotherCostumeSkinId, ResourceLoader.Smiling);
        _realCharaShadowImage.Color = _shadowColors.ElementAtOrDefault(outfit.PlayableCharacter.PieceColor - 1);
        // The name includes the courier for use in lists, as in "Juno: Snow Shift".
        _nameText.Value = costume.SkinName.Split(": ")[^1];
        _ownerText.Value = LocalizedText.Format("another-costume-view-owner", outfit.Character.SkinName);
        _lineText.Value = LocalizedText.Get($"another-costume-view-line-{costume.AnotherCostumeUniqId}");
        _viewer = UIViewer.Create();
        _viewer?.FitTextureTo(_characterView);
        _viewer?.SetupProfileAnotherCostume(uniqId, costume.AnotherCostumeSkinId);
        _characterView.Texture = _viewer?.ViewTexture;
        if (outfit.ViewSetting is not { } tuned) return;
        var pose = new PicturePose(tuned.GachaResultRealCharaPosition, tuned.GachaResultRealCharaRotation, tuned.GachaResultRealCharaScale);
        pose.Apply(_realCharaImage.Box);
        pose.Apply(_realCharaShadowImage.Box, CommonViewSettings.Find()?.GachaResultRealCharaShadowPositionDiff ?? default);
        new PicturePose(tuned.GachaResultSdCharaPosition, tuned.GachaResultSdCharaRotation, tuned.GachaResultSdCharaScale)
            .Apply(_characterView.Box);
    }

    async Task EnterAsync(AnotherCostumeEffectDto outfit)
    {
        await _animation.PlayAsTask(Entrance, Node.Life);
        _viewer?.SDCharacterView?.PlayAttack2DefaultAsObservable().Subscribe().AddTo(_viewer);
        if (outfit.VoiceNumber > 0)
            AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Voice.Voice1,
                ResourceLoader.GetSkillVoicePath(outfit.Character.UniqId, outfit.VoiceNumber, SettingVoiceType.Default), false);
        _hasEntered = true;
    }

    protected override void OnDestroy()
    {
        if (_viewer.IsAlive()) _viewer!.Node.Destroy();
    }
}
