using Shared.Audio;

namespace Ostra.OutGame.Gacha;

/// <summary>Shows one courier or keepsake close up, with its name. Couriers also have a small animated figure.</summary>
public sealed class CloseUpAreaView : Component
{
    const string CharaAnimationKey = "Show_CharaView", CardAnimationKey = "Show_CardView", ShowAnimationKey = "Show",
        HideAnimationKey = "Hide";

    [States(CharaAnimationKey, CardAnimationKey)]
    ClipPlayer _animation = null!;
    [States(ShowAnimationKey, HideAnimationKey)]
    ClipPlayer _newIconAnimation = null!;
    Node[] _closeupUiStarRaritys = [], _closeupEffectBacks = [], _closeupEffectFronts = [], _sdCharaBackRaritys = [],
        _sdCharaFrontRaritys = [];
    Image _pieceIcon = null!, _realCharaShadowImage = null!, _realCharaImage = null!, _cardImage01 = null!, _cardImage01Frame = null!;
    Image _cardImage02 = null!, _cardImage02Frame = null!;
    Text _nameText = null!;
    Node _newIcon = null!;
    RawImage _characterView = null!, _addCharacterView = null!;

    /// <summary>One per courier colour, in the order of <see cref="PieceColor"/>.</summary>
    Color[] _shadowColors = [];

    GachaResultItemDto? _item;
    (PicturePose Real, PicturePose Sd, Vector3 Shadow)? _defaults;
    UIViewer? _viewer;

    public ClipPlayer Animation => _animation;

    public static string GetAnimeKey(int kind) => (ItemType)kind == ItemType.SupportCard ? CardAnimationKey : CharaAnimationKey;

    public void Setup(GachaResultItemDto item)
    {
        _item = item;
        foreach (var looks in (ReadOnlySpan<Node[]>)[_closeupUiStarRaritys, _closeupEffectBacks, _closeupEffectFronts, _sdCharaBackRaritys,
            _sdCharaFrontRaritys]) looks.Choose(item.Rarity);
        _newIcon.Active = item.IsNew;
        if (item.Card is { } card) ShowCard(item.ItemId, card);
        else if (item.Character is { } character) ShowCharacter(item, character);
    }

    void ShowCard(int cardId, ICardEntity card)
    {
        _pieceIcon.Node.Active = false;
        _cardImage01.Sprite = _cardImage02.Sprite = ResourceLoader.LoadSupportCardImage(cardId);
        _cardImage01Frame.Sprite = _cardImage02Frame.Sprite = ResourceLoader.LoadSupportCardFrame(card.Rarity);
        _nameText.Value = card.CardName;
    }

    void ShowCharacter(GachaResultItemDto item, ICharacterEntity character)
    {
        _defaults ??= (PicturePose.Of(_realCharaImage.Box), PicturePose.Of(_characterView.Box),
            CommonViewSettings.Find()?.GachaResultRealCharaShadowPositionDiff ?? default);
        var (real, sd, shadow) = _defaults.Value;
        if (item.ViewSetting is { } tuned)
        {
            real = new(tuned.GachaResultRealCharaPosition, tuned.GachaResultRealCharaRotation, tuned.GachaResultRealCharaScale);
            sd = new(tuned.GachaResultSdCharaPosition, tuned.GachaResultSdCharaRotation, tuned.GachaResultSdCharaScale);
        }
        _realCharaImage.Sprite = _realCharaShadowImage.Sprite = ResourceLoader.LoadCharacterRealSprite(item.ItemId, look: false,
            ResourceLoader.Smiling);
        real.Apply(_realCharaImage.Box);
        real.Apply(_realCharaShadowImage.Box, shadow);

        var color = item.PlayableCharacter?.PieceColor ?? 0;
        _pieceIcon.Node.Active = true;
        _pieceIcon.Sprite = ResourceLoader.LoadPieceColourThumbnail(color);
        _realCharaShadowImage.Color = _shadowColors.ElementAtOrDefault(color - 1);
        _nameText.Value = character.SkinName;
        ShowFigure(item.ItemId, sd);
    }

    void ShowFigure(int uniqId, PicturePose pose)
    {
        Destroy();
        _viewer = UIViewer.Create();
        if (_viewer is null) return;
        _viewer.FitTextureTo(_characterView);
        _viewer.SetupDefaultCostume(uniqId);
        _viewer.SDCharacterView?.PlayAttack2DefaultAsObservable().Subscribe().AddTo(_viewer);
        _characterView.Texture = _addCharacterView.Texture = _viewer.ViewTexture;
        pose.Apply(_characterView.Box);
    }

    // The clips call PlayNewSE and PlayCharaVoice.

    public void PlayNewSE()
    {
        if (_item is not { IsNew: true }) return;
        _newIconAnimation.Play(ShowAnimationKey);
        AnimationSoundEffectEvent.PlayOnFreeChannel(SoundCatalogue.Se.Gacha.GachaNew);
    }

    /// <summary>Plays the courier's voice, except for the rarest couriers: they have spoken before they were shown.</summary>
    public void PlayCharaVoice()
    {
        if (_item is { Character: not null, Rarity: <= 2 })
            AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Voice.Voice2, CloseUpTextAreaView.VoiceOf(_item.ItemId), false);
    }

    public void NewIconAnimeHide()
    {
        if (_newIconAnimation.Node.IsActive) _newIconAnimation.Play(HideAnimationKey);
    }

    /// <summary>Destroys the small figure, which isn't a child of this view.</summary>
    public void Destroy()
    {
        if (_viewer.IsAlive()) _viewer!.Node.Destroy();
        _viewer = null;
    }
}
