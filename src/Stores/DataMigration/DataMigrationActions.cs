using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The steps of moving a game to another device.</summary>
public enum DataMigrationCommand
{
    Non = 0, Close = 1, ShowAgreementPopup = 2, ShowDataMigrationPopup = 3,
    ConfirmPutMigrationData = 4, Migrate = 5, MigrationCompleted = 6
}

public sealed record DataMigrationCommandAction(DataMigrationCommand Command);
public sealed record PutMigrationDataAction : IAsyncAction;
public sealed record ValidateMigrationDataAction(string Id, string Password) : IAsyncAction;
public sealed record DoDataMigrationAction(string Id, string Password) : IAsyncAction;
public sealed record CheckCanPutMigrationDataAction;
