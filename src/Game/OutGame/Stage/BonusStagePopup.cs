using System.Globalization;

namespace Ostra.OutGame.Stage;

/// <summary>How far the bonus stage of a map is.</summary>
public sealed class BonusStagePopup : BasePopup
{
    Text _descriptionText = null!, _stageCountText = null!;
    CommonButton _closeButton = null!, _yesButton = null!;

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(BonusStageDto stage)
    {
        _descriptionText.Value = string.Format(CultureInfo.CurrentCulture, CommonTexts.GetText("bonus_popup_description"), stage.MapName);
        _stageCountText.Value = $"{stage.CurrentCount}/{stage.RequiredCount}";
        Setup(useDefaultButtonSE: true);
    }
}
