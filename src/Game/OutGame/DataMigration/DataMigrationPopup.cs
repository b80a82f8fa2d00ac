using Shared.Audio;

namespace Ostra.OutGame.DataMigration;

/// <summary>
/// In the upper half, the old device uploads the game and gets an id and a password. In the lower half, the new one downloads it with them.
/// </summary>
public sealed class DataMigrationPopup : ClosePopup
{
    CommonButton _migrateButton = null!;
    CommonTextButton _createButton = null!;
    Text _folderText = null!, _validTermWarningText = null!, _createDescriptionText = null!, _myIdPassText = null!;
    Text _updateAppealText = null!;
    Node _myIdPass = null!;
    TextField _inputUserId = null!, _inputPassword = null!;

    public Observable<Unit> Created => _createButton.OnClickDefendChattering;
    public Observable<(string Id, string Password)> OnMigrate =>
        _migrateButton.OnClickDefendChattering.Select(_ => (_inputUserId.Text.Trim(), _inputPassword.Text.Trim()));

    /// <summary>
    /// Tells the player to copy the data folder to change computers, as the id only works on this one if there is no server. Empty if there is a server.
    /// </summary>
    public static string FolderHint => BackendConnection.IsEmbedded ? LocalizedText.Format("data-migration-popup-folder", Files.DataFolder) : "";

    public void Setup()
    {
        _folderText.Value = FolderHint;
        _folderText.Node.Active = FolderHint != "";
        _validTermWarningText.Value = CommonTexts.GetText("data_migration_valid_term_warning_text");
        _validTermWarningText.Node.Active = !string.IsNullOrWhiteSpace(_validTermWarningText.Value);
        Show();
    }

    public void UpdateHasMigrationDataView(bool hasData)
    {
        var suffix = hasData ? "has-data" : "has-not-data";
        _createDescriptionText.Value = LocalizedText.Get("data-migration-popup-create-description-" + suffix);
        _createButton.Setup(LocalizedText.Get("data-migration-popup-create-button-" + suffix), SoundCatalogue.Se.Collect);
        _myIdPass.Active = _updateAppealText.Node.Active = hasData;
    }

    public void UpdateSelfMigrationDataInformation(string userId, string password, string issuedText)
    {
        _myIdPassText.Value = LocalizedText.Format("data-migration-popup-my-id-pass", userId, password);
        _updateAppealText.Value = LocalizedText.Format("data-migration-popup-update-appeal", issuedText);
    }

    public void SetAllButtonEnabled(bool enabled)
    {
        foreach (var button in new[] { _closeButton, _createButton, _migrateButton }) button.SetInteractable(enabled);
        _inputUserId.Interactable = _inputPassword.Interactable = enabled;
    }

    public void ClearEditBox() => _inputUserId.Text = _inputPassword.Text = "";
}
