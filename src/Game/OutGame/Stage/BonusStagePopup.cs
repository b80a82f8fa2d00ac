namespace Ostra.OutGame.Stage;

/// <summary>Shows how far the player is from unlocking a map's bonus stage.</summary>
public sealed class BonusStagePopup : ChoicePopup
{
    Text _descriptionText = null!, _stageCountText = null!;

    protected override void OnCreate() => TakesEnter = true;

    public void Setup(BonusStageDto stage)
    {
        _descriptionText.Value = CommonTexts.Format("bonus_popup_description", stage.MapName);
        _stageCountText.Value = $"{stage.CurrentCount}/{stage.RequiredCount}";
        Setup(useDefaultButtonSE: true);
    }
}
