using ZQ.AWS;

namespace Ostra;

/// <summary>Brings the player's whole database to the object storage and back.</summary>
public sealed class DatabaseObjectTransfer(string localDatabasePath)
{
    /// <summary>Uploads a copy, so that the database can be used again as soon as the copy is made.</summary>
    public async Task UploadAsync(string prefix, string name, CancellationToken cancellation)
    {
        var copy = $"{localDatabasePath}.{Guid.NewGuid():N}.upload";
        try
        {
            Store.CheckpointAndClose();
            File.Copy(localDatabasePath, copy);
            await AwsClient.PutObjectAsync(prefix, copy, ObjectFileName(name), cancellation);
        }
        catch (Exception failure)
        {
            throw DataMigrationException.FromStorage(failure);
        }
        finally
        {
            File.Delete(copy);
        }
    }

    /// <returns>The time at which the object was uploaded, as game time, and its size.</returns>
    public static async Task<(DateTime LastModified, long Size)> GetMetadataAsync(string prefix, string name,
        CancellationToken cancellation)
    {
        try
        {
            var (lastModified, size) = await AwsClient.GetObjectMetadataAsync(prefix, ObjectFileName(name), cancellation);
            return (TimeUtility.FromUtc(lastModified.ToUniversalTime()), size);
        }
        catch (Exception failure)
        {
            throw DataMigrationException.FromStorage(failure);
        }
    }

    /// <summary>Downloads the object into a file beside the database, which stays unchanged until <see cref="Restore"/>.</summary>
    public async Task<string> DownloadAsync(string prefix, string name, CancellationToken cancellation)
    {
        var path = localDatabasePath + ".download";
        try
        {
            await File.WriteAllBytesAsync(path, await AwsClient.GetObjectAsync(prefix, ObjectFileName(name), cancellation), cancellation);
            return path;
        }
        catch (Exception failure)
        {
            DatabaseCopy.Delete(path);
            throw DataMigrationException.FromStorage(failure);
        }
    }

    /// <summary>Puts a downloaded database in the place of the player's.</summary>
    public static void Restore(string downloadedPath)
    {
        Store.Close();
        DatabaseCopy.PutInPlace(downloadedPath);
        RenewCopy(new DatabaseLocation().FilePath, new BackUpSettings(App.Name).BackUpFilePath);
    }

    /// <summary>Replaces the local backup as well: it still belongs to the previous game, which may be another player's.</summary>
    static void RenewCopy(string database, string copy)
    {
        try
        {
            File.Delete(copy);
            File.Copy(database, copy);
        }
        catch (Exception refused) when (refused is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"can't replace the local backup; there is none until the next one is made: {refused.Message}");
        }
    }

    public static string ObjectFileName(string name) => name + ".db";
}
