using Ostra.Stores;

namespace Ostra.UI;

/// <summary>A courier's small figure, which is glad of every step.</summary>
public sealed class UpgradeThumbCharaView : UpgradeThumbView
{
    RawImage _characterRawImage = null!;
    UIViewer? _viewer;

    protected override void OnCreate() =>
        CharacterDetailStore.Instance.OnCharacter.Where(uniqId => uniqId == _viewer?.UniqId).Subscribe(Film).AddTo(this);

    public void Show(int uniqId)
    {
        if (uniqId != _viewer?.UniqId) Film(uniqId);
    }

    void Film(int uniqId)
    {
        if (_viewer.IsAlive()) _viewer!.Node.Destroy();
        _viewer = ResourceLoader.LoadUIViewProviderTemplate()?.Create().Get<UIViewer>();
        _viewer?.SetupEquipmentCostumeOrDefault(uniqId);
        _characterRawImage.Texture = _viewer?.ViewTexture;
        Cheer(false);
    }

    protected override void Cheer(bool isCheering) => _viewer?.AnimatorView?.Play(isCheering ? "Smile" : "Default");

    protected override void OnDestroy()
    {
        if (_viewer.IsAlive()) _viewer!.Node.Destroy();
    }
}
