namespace Ostra.OutGame.Boosts;

/// <summary>What a training boost does.</summary>
public sealed class TrainingBoostInfoPopup : BasePopup
{
    CommonButton _closeButton = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    public static void Open() => AppServices.PopupProvider.Provide<TrainingBoostInfoPopup>().Setup(useDefaultButtonSE: true);
}
