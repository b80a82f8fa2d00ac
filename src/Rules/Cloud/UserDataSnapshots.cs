using System.Net;
using System.Text;
using System.Text.Json;
using Amazon.S3;
using Ostra.Orrisel.UploadUserData.Deck;
using ZQ.AWS;

namespace Ostra;

/// <summary>The teams and hideouts that players publish for others. Each is a small file, named after the id that players show each other.</summary>
public static class UserDataSnapshots
{
    /// <summary>In bytes. The game's own files are far smaller, but others may have uploaded anything.</summary>
    const int MaxFileBytes = 1024 * 1024;

    /// <summary>The timeout for each attempt. It is short because the files are small, and the player waits for them.</summary>
    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(15);

    public static Task SaveDeckAsync(string userId, IEnumerable<UserDeckCharaForJson> userDeck, CancellationToken cancellation) =>
        SaveAsync(CloudStoragePaths.DeckLocation, userId, JsonSerializer.Serialize(new UserDeckCharaDatasForJson([.. userDeck])), cancellation);

    /// <returns>Null if the id is invalid. If the player has no file, an exception is thrown.</returns>
    public static Task<UserDeckCharaForJson[]?> LoadDeckAsync(string userId, CancellationToken cancellation) =>
        LoadAsync(CloudStoragePaths.DeckLocation, userId, json => JsonSerializer.Deserialize<UserDeckCharaDatasForJson>(json)!.Datas, cancellation);

    /// <param name="layoutDocument">As the layout serializers write it.</param>
    public static Task SaveHideoutLayoutAsync(string displayableUserId, string layoutDocument, CancellationToken cancellation) =>
        SaveAsync(CloudStoragePaths.HideoutLayoutLocation, displayableUserId, layoutDocument, cancellation);

    /// <returns>Null if the id is invalid, or if the player hasn't published a hideout.</returns>
    /// <exception cref="FormatException">The file doesn't contain a layout.</exception>
    public static async Task<HideoutLayoutDocument?> LoadHideoutLayoutAsync(string displayableUserId, CancellationToken cancellation)
    {
        try
        {
            return await LoadAsync(CloudStoragePaths.HideoutLayoutLocation, displayableUserId, LayoutSerializerRegistry.Deserialize,
                cancellation);
        }
        catch (AmazonS3Exception missing) when (missing.StatusCode == HttpStatusCode.NotFound)
        {
            return null;
        }
    }

    public static bool IsValidUserId(string? id) => !string.IsNullOrEmpty(id) && id != "0";

    static async Task SaveAsync(string location, string id, string json, CancellationToken cancellation)
    {
        if (!IsValidUserId(id)) return;
        // Each upload needs its own file: a team and a hideout may be uploaded at the same time.
        var path = Files.Path($"snapshot-{Guid.NewGuid():N}.upload");
        try
        {
            await File.WriteAllTextAsync(path, json, new UTF8Encoding(false), cancellation);
            await AwsClient.PutObjectAsync(location, path, id + ".json", cancellation, Timeout);
        }
        finally
        {
            File.Delete(path);
        }
    }

    static async Task<T?> LoadAsync<T>(string location, string id, Func<string, T> read, CancellationToken cancellation) where T : class
    {
        if (!IsValidUserId(id)) return null;
        var file = await AwsClient.GetObjectAsync(location, id + ".json", cancellation, MaxFileBytes, Timeout);
        // Read it in the background, so that the game keeps drawing.
        return await Task.Run(() => read(Encoding.UTF8.GetString(file)), cancellation);
    }
}
