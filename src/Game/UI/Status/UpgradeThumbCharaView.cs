/*
 * Shows a courier's figure by drawing the texture of a UIViewer, which this view creates, replaces
 * and destroys itself. Show builds a figure only for a different courier, while a report from
 * CharacterDetailStore about the courier on display builds it anew. The base class runs the
 * celebrations and calls Cheer, which switches the figure's animation.
 */
using Ostra.Stores;

namespace Ostra.UI;

/// <summary>A courier's small figure, which cheers at every step of an upgrade.</summary>
public sealed class UpgradeThumbCharaView : UpgradeThumbView
{
    RawImage _characterRawImage = null!;
    TunedPicture? _figure;
    UIViewer? _viewer;

    protected override void OnCreate() =>
        CharacterDetailStore.Instance.OnCharacter.Where(uniqId => uniqId == _viewer?.UniqId).Subscribe(ShowFigure).AddTo(this);

    public void Show(int uniqId)
    {
        if (uniqId != _viewer?.UniqId) ShowFigure(uniqId);
    }

    void ShowFigure(int uniqId)
    {
        // The previous viewer has to go before its reference is overwritten, or nothing here could
        // destroy it later.
        if (_viewer.IsAlive()) _viewer!.Node.Destroy();
        _viewer = UIViewer.Create();
        _viewer?.FitTextureTo(_characterRawImage);
        _viewer?.SetupEquipmentCostumeOrDefault(uniqId);
        _characterRawImage.Texture = _viewer?.ViewTexture;
        var tuned = ResourceLoader.LoadViewSetting<CharaUpgradeViewSetting>(ResourceLoader.GetCharacterLookKey(uniqId,
            allowsAwakened: true));
        // The placement helper is created once and kept for later figures. It is called without
        // tuned settings too, so each new figure gets its own placement.
        _figure ??= new(_characterRawImage.Box);
        _figure.Place(tuned is null ? null
            : new(tuned.CharaUpgradeSdCharaPosition, tuned.CharaUpgradeSdCharaRotation, tuned.CharaUpgradeSdCharaScale));
        Cheer(false);
    }

    protected override void Cheer(bool isCheering) => _viewer?.AnimatorView?.Play(isCheering ? "Smile" : "Default");

    protected override void OnDestroy()
    {
        if (_viewer.IsAlive()) _viewer!.Node.Destroy();
    }
}
