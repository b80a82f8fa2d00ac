namespace Ostra.OutGame.Boosts;

/// <summary>What a training boost does.</summary>
public sealed class TrainingBoostInfoPopup : ClosePopup
{
    public static void Open() => AppServices.PopupProvider.Provide<TrainingBoostInfoPopup>().Setup(useDefaultButtonSE: true);
}
