using Shared.Audio;

namespace Ostra.OutGame.UI;

/// <summary>Choose one of your couriers or keepsakes. The strongest stand first, those that can't be taken last.</summary>
public sealed class InventoryListPopup : BasePopup
{
    const int TapGuard = 1000;

    InventoryListController _controller = null!;
    CommonButton _yesButton = null!, _closeButton = null!, _removeButton = null!;

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;
    public IButtonInput RemoveButtonInput => _removeButton;
    public int SelectedId => _controller.SelectedId;

    public void SetupSelect(IReadOnlyList<CharacterInventoryItemDto> candidates, bool canRemove)
    {
        _yesButton.Setup(SoundCatalogue.Se.Collect, TapGuard);
        _closeButton.Setup(SoundCatalogue.Se.Close, TapGuard);
        _removeButton.Setup(SoundCatalogue.Se.Collect, TapGuard);
        _removeButton.Node.Active = canRemove;
        _removeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        _controller.Setup(candidates.OrderByDescending(item => item.IsEnabled).ThenByDescending(item => item.Power?.TotalPower ?? 0));
        Setup(useDefaultButtonSE: false);
    }
}
