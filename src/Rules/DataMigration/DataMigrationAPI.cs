/*
 * Reads and writes the single record about moving the game. The getters also work without a record
 * and then return defaults, while each setter goes through Change, which creates the record if
 * needed, applies the edit and saves at once. The times of the last upload and move are kept as
 * the text of a DateTime.ToBinary number, the release time as a formatted date.
 */
using System.Globalization;

namespace Ostra;

/// <summary>What is stored about moving the game to and from another device.</summary>
public static class DataMigrationAPI
{
    public static PlayerDataMigrationRecord? Get() => Player.PlayerDataMigration;
    public static string GetUserId() => Get()?.UserId ?? "";
    public static string GetPassword() => Get()?.Password ?? "";
    public static long GetLastModified() => Number(Get()?.LastModifiedBinary);
    public static long GetLastMigrated() => Number(Get()?.LastDoMigratedBinary);
    public static DateTime GetLimitReleaseAt() =>
        TimeUtility.FromSeconds(TimeUtility.ParseToSeconds(Get()?.DataMigrateLimitReleaseAt ?? "0"));

    public static void SetUserId(string userId) => Change(record => record.UserId = userId);
    public static void SetPassword(string password) => Change(record => record.Password = password);
    public static void SetLastModified(long value) =>
        Change(record => record.LastModifiedBinary = value.ToString(CultureInfo.InvariantCulture));
    public static void SetLastMigrated(long value) =>
        Change(record => record.LastDoMigratedBinary = value.ToString(CultureInfo.InvariantCulture));
    public static void SetLimitReleaseAt(DateTime date) =>
        Change(record => record.DataMigrateLimitReleaseAt = TimeUtility.FormatDate(date));

    /// <summary>
    /// Leaves an existing record alone, so Change can call it before each edit without losing the
    /// password.
    /// </summary>
    public static void Initialize()
    {
        if (Get() is null) CreateDefault();
    }

    /// <summary>Forgets everything; a new move is allowed at once.</summary>
    public static void CreateDefault()
    {
        // DataMigrationService reads the text "0" back through DateTime.FromBinary as 0001-01-01
        // 00:00.
        Player.PlayerDataMigration = new()
        {
            Id = 1, UserId = "", Password = "", LastModifiedBinary = "0", LastDoMigratedBinary = "0",
            DataMigrateLimitReleaseAt = TimeUtility.FormatDate(0),
        };
        Player.SavePlayerDataMigration();
    }

    static void Change(Action<PlayerDataMigrationRecord> change)
    {
        Initialize();
        change(Get()!);
        Player.SavePlayerDataMigration();
    }

    /// <summary>
    /// Only a missing text counts as 0; an empty or unreadable one throws a FormatException.
    /// </summary>
    static long Number(string? text) => long.Parse(text ?? "0", CultureInfo.InvariantCulture);
}
