using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>Presents new outfits. It belongs on every screen where outfits can be acquired.</summary>
public sealed class AnotherCostumePopupView : SimpleViewBase
{
    public override void Setup() =>
        CharacterStore.Instance.OnShowAnotherCostumePopup
            .Subscribe(outfit => AppServices.PopupProvider.Provide<AnotherCostumePopup>().Setup(outfit)).AddTo(this);
}
