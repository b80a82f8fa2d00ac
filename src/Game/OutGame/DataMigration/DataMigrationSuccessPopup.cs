/*
 * Reports a finished migration, leaving the buttons to ChoicePopup.
 */
namespace Ostra.OutGame.DataMigration;

public sealed class DataMigrationSuccessPopup : ChoicePopup
{
    protected override void OnCreate() => TakesEnter = true;

    public void Setup() => base.Setup(useDefaultButtonSE: true);
}
