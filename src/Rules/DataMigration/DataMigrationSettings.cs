/*
 * Tells DataMigrationService where the database and its uploads belong, and which downloads to
 * refuse.
 */
namespace Ostra;

public sealed record DataMigrationSettings(
    string LocalDatabasePath, string MigrationPrefix, string SupportPrefix, string BackupPrefix, long MinObjectSize,
    bool AllowOtherPlatformData);
