using Shared.Utility;

namespace Ostra;

/// <summary>Locations in the object storage: the bucket's name, followed by a folder.</summary>
public static class CloudStoragePaths
{
    public const string Environment = "prd";

    /// <summary>No player's database is smaller; what is smaller is broken.</summary>
    public const long MinObjectSize = 102400;

    static string Bucket => Deployment.Get("storage.bucket");

    public static string MigrationPrefix => $"{Bucket}/torva/kestrune/data_migration/{Environment}";
    /// <summary>A folder without the bucket's name, for files that <see cref="CloudUploader"/> uploads.</summary>
    public const string SupportFolder = "torva/kestrune/cs/" + Environment;
    public static string SupportPrefix => $"{Bucket}/{SupportFolder}";
    public static string BackupPrefix => $"{Bucket}/torva/kestrune/backup/{Environment}";
    public static string DeckLocation => $"{Bucket}/torva/Deck/{Environment}";
    public static string HideoutLayoutLocation => $"{Bucket}/torva/hideout-layout/{Environment}";

    public static DataMigrationSettings Settings => new(
        new DatabaseLocation().FilePath, MigrationPrefix, SupportPrefix, BackupPrefix, MinObjectSize, AllowOtherPlatformData: true);
}
