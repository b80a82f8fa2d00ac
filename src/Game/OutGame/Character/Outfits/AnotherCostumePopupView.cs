using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>Stands on every screen on which an outfit can be bought, and presents the new one.</summary>
public sealed class AnotherCostumePopupView : SimpleViewBase
{
    public override void Setup() =>
        CharacterStore.Instance.OnShowAnotherCostumePopup
            .Subscribe(outfit => AppServices.PopupProvider.Provide<AnotherCostumePopup>().Setup(outfit)).AddTo(this);
}
