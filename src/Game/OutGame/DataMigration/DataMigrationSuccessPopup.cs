namespace Ostra.OutGame.DataMigration;

public sealed class DataMigrationSuccessPopup : ChoicePopup
{
    public void Setup() => base.Setup(useDefaultButtonSE: true);
}
