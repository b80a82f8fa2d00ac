using Ostra.UI;
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>What is given for which level, asked before it is gone.</summary>
public sealed class LevelUpgradeConfirmPopup : BasePopup
{
    const int TapGuard = 1000;

    CommonButton _yesButton = null!, _closeButton = null!;
    Node _arrowObject = null!, _afterObject = null!;
    Text _beforeText = null!, _afterText = null!, _needCurrencyValueText = null!, _currrentCurrencyValueText = null!;
    UseItemThumbView[] _thumbnails = [];

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(LevelUpgradeConfirmDto upgrade, IReadOnlyList<UseItemDto> items)
    {
        _yesButton.Setup(SoundCatalogue.Se.Collect, TapGuard);
        _closeButton.Setup(SoundCatalogue.Se.Close, TapGuard);
        (_beforeText.Value, _afterText.Value) = ($"Lv.{upgrade.CurrentLevel}", $"Lv.{upgrade.NextLevel}");
        _arrowObject.Active = _afterObject.Active = upgrade.CurrentLevel < upgrade.NextLevel;
        (_needCurrencyValueText.Value, _currrentCurrencyValueText.Value) = ($"{upgrade.NeedOstraCoin:N0}", $"{upgrade.OwnedOstraCoin:N0}");
        foreach (var (i, thumbnail) in _thumbnails.Index())
        {
            thumbnail.Node.Active = i < items.Count;
            if (i < items.Count) thumbnail.Setup(items[i]);
        }
        Setup(useDefaultButtonSE: false);
    }
}
