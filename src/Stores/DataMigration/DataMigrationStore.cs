using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// Moves a game to another device. The old device uploads it and gets an id and a
/// password; the new one downloads it with these. Buttons are disabled during a request.
/// </summary>
public sealed class DataMigrationStore : LazySingleton<DataMigrationStore>, IStore
{
    const int WarningLineCount = 4, TooSoonErrorCode = 70001;
    readonly ReactiveProperty<bool> _hasMigrationData = new(), _buttonsEnabled = new(true);
    readonly ReactiveProperty<(string Id, string Password, string BackupDate)> _ownMigrationData = new(("", "", ""));

    /// <summary>Whether this device has uploaded the game, and the copy can still be downloaded.</summary>
    public ReadOnlyReactiveProperty<bool> HasMigrationData => _hasMigrationData;
    public ReadOnlyReactiveProperty<bool> ButtonsEnabled => _buttonsEnabled;
    public ReadOnlyReactiveProperty<(string Id, string Password, string BackupDate)> OwnMigrationData => _ownMigrationData;
    public bool CanPutMigrationData { get; private set; }
    public Signal<string> AgreementText { get; } = new();
    public Signal<Unit> ShowMigrationPopup { get; } = new();
    public Signal<(string Id, string Password)> IssuedCredentials { get; } = new();
    public Signal<(IReadOnlyList<string> Warnings, string ButtonTitle)> ConfirmUpload { get; } = new();
    public Signal<(IReadOnlyList<string> Warnings, string ButtonTitle, string Id, string Password)> ConfirmDownload { get; } = new();
    public Signal<Unit> MigrationSucceeded { get; } = new();
    /// <summary>The id and password couldn't be confirmed.</summary>
    public Signal<Unit> ValidationFailed { get; } = new();
    public Signal<MigrationErrorContent> ErrorPopup { get; } = new();

    public void RegisterActions(EventBus bus)
    {
        bus.Register<DataMigrationCommandAction>(OnCommand);
        bus.RegisterAsync<PutMigrationDataAction>(OnPutAsync);
        bus.RegisterAsync<ValidateMigrationDataAction>(OnValidateAsync);
        bus.RegisterAsync<DoDataMigrationAction>(OnMigrateAsync);
        bus.Register<CheckCanPutMigrationDataAction>(OnCheckCanPut);
    }

    void OnCommand(DataMigrationCommandAction action)
    {
        switch (action.Command)
        {
            case DataMigrationCommand.Close:
                SceneNavigator.RemoveSceneIfLoaded(SceneNames.OutGameDataMigration);
                break;
            case DataMigrationCommand.ShowAgreementPopup:
                AgreementText.Publish(CommonTexts.GetText("migrate_agreement"));
                break;
            case DataMigrationCommand.ShowDataMigrationPopup:
                RefreshOwnData();
                ShowMigrationPopup.Publish();
                break;
            case DataMigrationCommand.ConfirmPutMigrationData:
                ConfirmUpload.Publish((Warnings("migrate_upload_warning", ""),
                    LocalizedText.Get("data-migration-store-confirm-button-title-" + (_hasMigrationData.Value ? "update" : "get"))));
                break;
            case DataMigrationCommand.MigrationCompleted:
                SceneNavigator.ChangeScene(new TitleSceneContext());
                break;
        }
    }

    void RefreshOwnData()
    {
        var stored = DataMigrationService.GetStoredMigrationInfo();
        _hasMigrationData.Value = stored.HasPassword && IsValid(stored.LastModified);
        if (_hasMigrationData.Value) _ownMigrationData.Value = (stored.UserId, stored.Password, DateText(stored.LastModified));
    }

    static bool IsValid(DateTime backup)
    {
        var term = (int)CommonConstants.GetFloat("data_migration_valid_term_second");
        return term < 1 || backup.AddSeconds(term) > TimeUtility.Now;
    }

    static string DateText(DateTime backup) => TimeUtility.FormatDateTimeWithSeconds(TimeUtility.ToSeconds(backup), withZone: true);

    static List<string> Warnings(string key, string backupDate) =>
    [
        .. Enumerable.Range(1, WarningLineCount)
            .Select(line => CommonTexts.GetText(string.Create(CultureInfo.InvariantCulture, $"{key}{line}")))
            .Where(line => line is not ("" or "null")).Select(line => line.Replace("{BackupDateTime}", backupDate)),
    ];

    void OnCheckCanPut(CheckCanPutMigrationDataAction action)
    {
        CanPutMigrationData = DataMigrationService.GetMigrationLimitState(TimeUtility.Now).IsReleased;
        if (CanPutMigrationData) return;
        ErrorPopup.Publish(new(
            CommonTexts.GetText("migrate_validate_fail_title", LocalizedText.Get("data-migration-store-error-popup-default-title")), "",
            CommonTexts.GetText("migrate_validate_fail_content",
                LocalizedText.Get("data-migration-store-error-popup-default-content")), TooSoonErrorCode));
    }

    async Task OnPutAsync(PutMigrationDataAction action, CancellationToken cancellation)
    {
        await TryAsync(MigrationPhase.PutMigrationData, async () =>
        {
            var issued = await DataMigrationService.PutMigrationDataAsync(cancellation);
            IssuedCredentials.Publish((issued.UserId, issued.Password));
            RefreshOwnData();
        });
        _buttonsEnabled.Value = true;
    }

    async Task OnValidateAsync(ValidateMigrationDataAction action, CancellationToken cancellation)
    {
        var (id, password) = action;
        if (string.IsNullOrWhiteSpace(id) || string.IsNullOrWhiteSpace(password)) return;
        var isValid = await TryAsync(MigrationPhase.ValidateMigrationData, async () =>
        {
            await DataMigrationService.ValidateMigrationDataAsync(new(password, id), cancellation);
            var backup = (await DataMigrationService.GetMigrationDataDateAsync(new(password), cancellation)).LastModified;
            var date = DateText(backup);
            if (!IsValid(backup))
                throw new DataMigrationException(DataMigrationException.Expired, $"有効期限切れ引き継ぎデータ: 最終更新日時={date} (the copy is too old)");
            ConfirmDownload.Publish((Warnings("migrate_download_warning", date),
                LocalizedText.Get("data-migration-store-confirm-popup-confirm-button-title"), id, password));
        });
        if (!isValid) ValidationFailed.Publish();
        _buttonsEnabled.Value = true;
    }

    /// <summary>Moves the game to this device. Can't be cancelled once begun. After success, the buttons stay disabled until the title screen opens.</summary>
    async Task OnMigrateAsync(DoDataMigrationAction action, CancellationToken cancellation)
    {
        var (id, password) = action;
        if (string.IsNullOrWhiteSpace(id) || string.IsNullOrWhiteSpace(password)) return;
        var isDone = await TryAsync(MigrationPhase.DoDataMigration, async () =>
        {
            await DataMigrationService.DoDataMigrationAsync(new(id, password), CancellationToken.None);
            DataMigrationService.SetLastDoMigrated(new(TimeUtility.Now));
        });
        if (isDone) MigrationSucceeded.Publish();
        else _buttonsEnabled.Value = true;
    }

    async Task<bool> TryAsync(MigrationPhase phase, Func<Task> request)
    {
        _buttonsEnabled.Value = false;
        try
        {
            await request();
            return true;
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            var content = DataMigrationService.CreateErrorContent(new(phase, failure));
            ErrorPopup.Publish(!ErrorPopupUtility.IsDiskFullOrReadOnly(failure) ? content
                : new(LocalizedText.Get("no-room-popup-title"), "", LocalizedText.Get("no-room-popup-content"), content.ErrorCode));
            return false;
        }
    }
}
