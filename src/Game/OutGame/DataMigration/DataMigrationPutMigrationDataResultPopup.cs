/*
 * Shows the credentials that an upload has issued, and repeats the folder hint of
 * DataMigrationPopup next to them.
 */
namespace Ostra.OutGame.DataMigration;

/// <summary>Shows the id and password, which the player has to write down.</summary>
public sealed class DataMigrationPutMigrationDataResultPopup : ChoicePopup
{
    Text _userIdText = null!, _passwordText = null!, _folderText = null!;

    protected override void OnCreate() => TakesEnter = true;

    public void Setup(string userId, string password)
    {
        _userIdText.Value = LocalizedText.Format("data-migration-put-migration-data-result-popup-user-id", userId);
        _passwordText.Value = LocalizedText.Format("data-migration-put-migration-data-result-popup-password", password);
        _folderText.Value = DataMigrationPopup.FolderHint;
        // The hint is empty when there is a server, and its node is then hidden rather than left
        // as a blank line.
        _folderText.Node.Active = DataMigrationPopup.FolderHint != "";
        base.Setup(useDefaultButtonSE: true);
    }
}
