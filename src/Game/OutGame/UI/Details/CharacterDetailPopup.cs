using Ostra.Stores;
using Shared.Audio;

namespace Ostra.UI;

/// <summary>The details of a courier: the portrait or the small figure, the voice, and all numbers.</summary>
public sealed class CharacterDetailPopup : OfferedDetailPopup<CharacterDetailPopup>
{
    CommonButton _voiceButton = null!, _changeVisualButton = null!;
    CharacterStatusView _characterStatusView = null!;
    RawImage _sdCharacterRawImage = null!;
    Image _realCharacterImage = null!, _background = null!;
    UIViewer? _viewer;

    /// <param name="exp">All experience that the courier has ever earned.</param>
    /// <param name="rarity">Four stars and more show the awakened look.</param>
    /// <param name="showIllustration">Whether the portrait is shown first, instead of the small figure. A button changes between them.</param>
    public void Setup(int uniqId, int exp = 0, int limitBreakCount = 0, int skillLevel = 1, Rarity rarity = Rarity.None,
        bool showIllustration = false)
    {
        var isAwakened = rarity >= Rarity.Star4;
        var key = isAwakened ? ResourceLoader.GetCharacterRarityKey(uniqId, (int)rarity) : ResourceLoader.GetCharacterKey(uniqId);
        CreateViewer()?.SetupDefaultCostume(uniqId);
        _realCharacterImage.Sprite = ResourceLoader.LoadCharacterRealSprite(key);
        var awakening = GameEnumHelpers.IsAwakeningRarity((int)rarity) ? 1 : 0;
        Open(key, CharacterAPI.BuildDetail(uniqId, exp, limitBreakCount, skillLevel, awakening), showIllustration);
    }

    /// <summary>Shows a courier in one of its other costumes.</summary>
    public void SetupFromAnotherCostumeId(int costumeId)
    {
        if (AnotherCostumeMasterAPI.GetAnotherCostumeEntity(costumeId) is not { } costume)
        {
            HideImmediately();
            return;
        }
        CreateViewer()?.SetupProfileAnotherCostume(costume.CharacterUniqId, costume.AnotherCostumeSkinId);
        _realCharacterImage.Sprite = ResourceLoader.LoadCharacterRealSprite(costume.CharacterUniqId, costume.AnotherCostumeSkinId);
        var status = CharacterAPI.BuildDetail(costume.CharacterUniqId, 0, 0, 1, 0);
        if (status is not null) status.SkinName = costume.SkinName;
        Open(ResourceLoader.GetCostumeCharacterKey(costumeId), status, showIllustration: false);
    }

    /// <summary>Shows a courier from another player's team, with its values there.</summary>
    public void Setup(SharedDeckCharacter member)
    {
        var (uniqId, skinId, status) = member;
        CreateViewer()?.SetupProfileAnotherCostume(uniqId, skinId);
        _realCharacterImage.Sprite = ResourceLoader.LoadProfileRealSprite(uniqId, skinId, (int)status.Rarity);
        Open(ResourceLoader.GetCharacterKey(uniqId), status, showIllustration: false);
    }

    void Open(string key, AwakeningCharacterStatus? status, bool showIllustration)
    {
        if (status is not null)
        {
            _characterStatusView.Setup(status);
            _background.Sprite = Assets.Load<Sprite>($"screens/bg-courier-{status.PieceColor.ToString().ToLowerInvariant()}")
                ?? _background.Sprite;
        }
        _sdCharacterRawImage.Texture = _viewer?.ViewTexture;
        if (ResourceLoader.LoadViewSetting<CharaDetailPopupViewSetting>(key) is { } tuned)
        {
            new PicturePose(tuned.CharaDetailRealCharaPosition, tuned.CharaDetailRealCharaRotation, tuned.CharaDetailRealCharaScale)
                .Apply(_realCharacterImage.Box);
            new PicturePose(tuned.CharaDetailSdCharaPosition, tuned.CharaDetailSdCharaRotation, tuned.CharaDetailSdCharaScale)
                .Apply(_sdCharacterRawImage.Box);
        }
        ShowVisual(showIllustration);
        _closeButton.Setup("", SoundCatalogue.Se.Close);
        _changeVisualButton.Setup("", 0);
        _changeVisualButton.OnClick.Subscribe(_ => ShowVisual(!_realCharacterImage.Node.Active)).AddTo(this);
        _voiceButton.SetSeEnabled(false);
        _voiceButton.OnClick.Subscribe(_ => AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Voice.Voice1,
            string.Format(SoundCatalogue.Voice.Skill, key), false)).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    void ShowVisual(bool illustration)
    {
        _realCharacterImage.Node.Active = illustration;
        _sdCharacterRawImage.Node.Active = !illustration;
    }

    UIViewer? CreateViewer() => _viewer = UIViewer.Create();

    protected override void OnDestroy()
    {
        if (_viewer.IsAlive()) _viewer!.Node.Destroy();
    }
}
