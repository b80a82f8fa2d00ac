/*
 * Immutable arguments and results of DataMigrationService; the Key of a support or backup request
 * becomes the object's file name, with ".db" added.
 */
namespace Ostra;

public sealed record StoredMigrationInfo(string UserId, string Password, DateTime LastModified, DateTime LastDoMigrated)
{
    public bool HasPassword => !string.IsNullOrEmpty(Password);
}

public sealed record PutMigrationDataResult(string UserId, string Password, DateTime LastModified);
public sealed record ValidateMigrationDataRequest(string Password, string UserId);
public sealed record MigrationDataDateRequest(string Password);
public sealed record MigrationDataDateResult(DateTime LastModified);
public sealed record MigrationTransferRequest(string UserId, string Password);
/// <summary>
/// The time is stored with ToBinary, which keeps its Kind: a Local time is converted to game time
/// when it is read back.
/// </summary>
public sealed record LastDoMigratedRequest(DateTime LastDoMigrated);
public sealed record UploadSupportDataRequest(string Key);
public sealed record RestoreSupportDataRequest(string Key);
public sealed record UploadBackupRequest(string Key);
