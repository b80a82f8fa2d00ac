/*
 * Draws a courier in two forms, an illustration and a small figure that a UIViewer renders into a
 * texture, and shows one of them at a time. CharacterDetailStore drives it: a courier leads to
 * ShowAsItIs, an outfit to ShowPreview, and both end in Show, which places and fills the two
 * forms. The active state of the nodes serves as the memory for both toggles.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>Shows a courier's picture, or its small figure, on a background in its colour. The arrow button hides all other buttons.</summary>
public sealed class CharacterVisualUIView : SimpleViewBase
{
    /// <summary>
    /// The rarity whose illustration and placement stand for the awakened look in a preview.
    /// </summary>
    const int AwakenedRarity = (int)Rarity.Star4;

    CommonButton _arrowButton = null!, _changeCharacterVisualButton = null!, _backButton = null!;
    Node _hideImage = null!, _showImage = null!;
    Image _realCharacterImage = null!, _background = null!;
    RawImage _sdCharacterRawImage = null!;
    Pointer _sdCharacterPointer = null!;

    /// <summary>The buttons that can be hidden.</summary>
    Node[] _buttons = [];
    TunedPicture _portrait = null!, _figure = null!;
    /// <summary>
    /// May be null, so its uses here are conditional. The illustration works without it.
    /// </summary>
    UIViewer? _viewer;

    public override void Setup()
    {
        // The show icon is active just while the buttons are hidden, so its state is the value
        // wanted next.
        _arrowButton.OnClick.Subscribe(_ => ShowButtons(_showImage.Active)).AddTo(this);
        _changeCharacterVisualButton.OnClick.Subscribe(_ => ShowIllustration(!_realCharacterImage.Node.Active)).AddTo(this);
        // The back button leads to the details, which have no button to switch from the small figure to the illustration.
        _backButton.WhenTapped(() => ShowIllustration(true));
        _portrait = new(_realCharacterImage.Box);
        _figure = new(_sdCharacterRawImage.Box);
        ShowButtons(true);
        ShowIllustration(true);
        // Only clicks: drags on the figure have to reach the PictureMover around it.
        _sdCharacterPointer.Click.Subscribe(_ => _viewer?.SDCharacterView?.PlayAttack2DefaultAsObservable().Subscribe().AddTo(_viewer))
            .AddTo(this);
        // Created before the store is subscribed to, so that a courier delivered during the
        // subscription already finds the viewer and both placements.
        _viewer = UIViewer.Create();
        _viewer?.FitTextureTo(_sdCharacterRawImage);
        CharacterDetailStore.Instance.OnCharacter.Subscribe(ShowAsItIs).AddTo(this);
        CharacterDetailStore.Instance.OnPreviewCostume.Subscribe(preview => ShowPreview(preview.UniqId, preview.CostumeType,
            preview.SkinId)).AddTo(this);
    }

    void ShowButtons(bool isShown)
    {
        foreach (var button in _buttons) button.Active = isShown;
        _hideImage.Active = isShown;
        _showImage.Active = !isShown;
    }

    public void SetCharacterVisualForCapture(bool isIllustration) => ShowIllustration(isIllustration);

    void ShowIllustration(bool isShown)
    {
        _realCharacterImage.Node.Active = isShown;
        _sdCharacterRawImage.Node.Active = !isShown;
    }

    void ShowAsItIs(int uniqId)
    {
        // An unknown courier, or a colour without a background, leaves the present background in
        // place.
        if (CharacterMasterAPI.GetCharacterBattleEntity(uniqId) is { } battler)
            _background.Sprite = CourierColors.Background((PieceColor)battler.PieceColor) ?? _background.Sprite;
        _viewer?.SetupEquipmentCostumeOrDefault(uniqId);
        Show(ResourceLoader.LoadCharacterRealSprite(uniqId, look: true), ResourceLoader.GetCharacterLookKey(uniqId, allowsAwakened: true));
    }

    void ShowPreview(int uniqId, SettingCostumeType type, int skinId)
    {
        // With Default the skin id selects both figure and illustration, while the placement key
        // depends on the courier alone. Other types ignore the skin id and combine the default
        // figure with the awakened illustration.
        if (type == SettingCostumeType.Default)
        {
            _viewer?.SetupProfileAnotherCostume(uniqId, skinId);
            Show(ResourceLoader.LoadCharacterRealSprite(uniqId, skinId), ResourceLoader.GetCharacterKey(uniqId));
        }
        else
        {
            _viewer?.SetupDefaultCostume(uniqId);
            Show(ResourceLoader.LoadAwakenedRealSprite(uniqId, AwakenedRarity),
                ResourceLoader.GetCharacterRarityKey(uniqId, AwakenedRarity));
        }
    }

    void Show(Sprite? illustration, string key)
    {
        // One setting holds the placement of both forms. Without a setting for the key, both
        // receive null.
        var tuned = ResourceLoader.LoadViewSetting<CharaDetailViewSetting>(key);
        _portrait.Place(tuned is null ? null
            : new(tuned.CharaDetailRealCharaPosition, tuned.CharaDetailRealCharaRotation, tuned.CharaDetailRealCharaScale));
        _figure.Place(tuned is null ? null
            : new(tuned.CharaDetailSdCharaPosition, tuned.CharaDetailSdCharaRotation, tuned.CharaDetailSdCharaScale));
        _realCharacterImage.Sprite = illustration;
        _sdCharacterRawImage.Texture = _viewer?.ViewTexture;
    }

    protected override void OnDestroy()
    {
        // This view created the viewer, so it also has to remove it.
        if (_viewer.IsAlive()) _viewer!.Node.Destroy();
    }
}
