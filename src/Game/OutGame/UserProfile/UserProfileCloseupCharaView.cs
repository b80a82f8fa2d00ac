using Ostra.Stores;

namespace Ostra.OutGame.UserProfile.View;

/// <summary>The courier on the profile: the portrait with its shadows, and the small figure.</summary>
public sealed class UserProfileCloseupCharaView : SimpleViewBase
{
    /// <summary>How far the small figure is moved up on the player's own profile.</summary>
    static readonly Vector3 OwnProfileOffset = new(0, 54, 0);

    Image _background = null!, _realCharaShadowImage = null!, _realCharaBaseShadowImage = null!, _realCharaImage = null!;
    RawImage _sdCharacterImage = null!;

    /// <summary>The shadow's colour for each <see cref="PieceColor"/>, without None.</summary>
    Color[] _shadowColors = [];
    PicturePose _realDefault, _sdDefault;
    Vector3 _shadowOffset;
    UIViewer? _viewer;

    public bool IsRealCharaReady => _realCharaImage.Sprite is not null;

    public override void Setup()
    {
        _shadowOffset = CommonViewSettings.Find()?.UserProfileRealCharaShadowPositionDiff ?? default;
        _realDefault = PicturePose.Of(_realCharaImage.Box);
        _sdDefault = PicturePose.Of(_sdCharacterImage.Box);
        UserProfileStore.Instance.Thumbnail.Subscribe(icon => ShowCharacter(ThumbnailKey.Parse(icon))).AddTo(this);
        UserProfileStore.Instance.ThumbnailColor.Subscribe(ShowColor).AddTo(this);
    }

    /// <summary>Shows or hides the small figure. It is hidden while a popup shows the details of a courier from the team.</summary>
    public void SetSdCharaActive(bool isActive)
    {
        if (_viewer.IsAlive()) _viewer!.Node.Active = isActive;
        _sdCharacterImage.Node.Active = isActive;
    }

    void ShowColor(PieceColor color)
    {
        _realCharaShadowImage.Color = _shadowColors.ElementAtOrDefault((int)color - 1);
        _background.Sprite = Assets.Load<Sprite>($"screens/bg-courier-{color.ToString().ToLowerInvariant()}") ?? _background.Sprite;
    }

    void ShowCharacter(ThumbnailKey icon)
    {
        var (character, skin, rarity) = icon;
        var real = _realDefault;
        var sd = _sdDefault;
        var key = rarity < 4 ? ResourceLoader.GetCharacterKey(character) : ResourceLoader.GetCharacterRarityKey(character, rarity);
        if (ResourceLoader.LoadViewSetting<UserProfileCharacterViewSetting>(key) is { } tuned)
        {
            real = new(tuned.UserProfileRealCharaPosition, tuned.UserProfileRealCharaRotation, tuned.UserProfileRealCharaScale);
            sd = new(tuned.UserProfileSdCharaPosition, tuned.UserProfileSdCharaRotation, tuned.UserProfileSdCharaScale);
        }
        _realCharaImage.Sprite = _realCharaShadowImage.Sprite = _realCharaBaseShadowImage.Sprite =
            ResourceLoader.LoadProfileRealSprite(character, skin, rarity);
        real.Apply(_realCharaImage.Box);
        real.Apply(_realCharaBaseShadowImage.Box, _shadowOffset);

        OnDestroy();
        _viewer = UIViewer.Create();
        if (_viewer is null) return;
        _viewer.FitTextureTo(_sdCharacterImage);
        _viewer.SetupProfileAnotherCostume(character, skin);
        _sdCharacterImage.Texture = _viewer.ViewTexture;
        sd.Apply(_sdCharacterImage.Box, UserProfileStore.Instance.IsOwnProfile ? OwnProfileOffset : default);
    }

    /// <summary>Removes the small figure, whose node isn't part of this view.</summary>
    protected override void OnDestroy()
    {
        if (_viewer.IsAlive()) _viewer!.Node.Destroy();
        _viewer = null;
    }
}
