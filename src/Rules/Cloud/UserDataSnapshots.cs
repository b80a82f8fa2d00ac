using System.Net;
using System.Text;
using System.Text.Json;
using Amazon.S3;
using Ostra.Orrisel.UploadUserData.Deck;
using ZQ.AWS;

namespace Ostra;

/// <summary>Teams and hideouts as players publish them for others: one small file each, by the id that players show each other.</summary>
public static class UserDataSnapshots
{
    /// <summary>Many times what the game writes. Others may have put there what they like.</summary>
    const int LargestFile = 1024 * 1024;

    /// <summary>The player waits for them, and they are small.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(15);

    public static Task SaveDeckAsync(string userId, IEnumerable<UserDeckCharaForJson> userDeck, CancellationToken cancellation) =>
        SaveAsync(CloudStoragePaths.DeckLocation, userId, JsonSerializer.Serialize(new UserDeckCharaDatasForJson([.. userDeck])), cancellation);

    /// <returns>Nothing for an id that is none. A player without a file is a failure.</returns>
    public static Task<UserDeckCharaForJson[]?> LoadDeckAsync(string userId, CancellationToken cancellation) =>
        LoadAsync(CloudStoragePaths.DeckLocation, userId, json => JsonSerializer.Deserialize<UserDeckCharaDatasForJson>(json)!.Datas, cancellation);

    /// <param name="layoutDocument">As the layout serializers write it.</param>
    public static Task SaveHideoutLayoutAsync(string displayableUserId, string layoutDocument, CancellationToken cancellation) =>
        SaveAsync(CloudStoragePaths.HideoutLayoutLocation, displayableUserId, layoutDocument, cancellation);

    /// <returns>Nothing for an id that is none, and for a player who has published no hideout.</returns>
    /// <exception cref="FormatException">It is no layout.</exception>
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
        // A name of its own for each: a team and a hideout may be on their way at the same time.
        var path = Files.Path($"snapshot-{Guid.NewGuid():N}.upload");
        try
        {
            await File.WriteAllTextAsync(path, json, new UTF8Encoding(false), cancellation);
            await AwsClient.PutObjectAsync(location, path, id + ".json", cancellation, Patience);
        }
        finally
        {
            File.Delete(path);
        }
    }

    static async Task<T?> LoadAsync<T>(string location, string id, Func<string, T> read, CancellationToken cancellation) where T : class
    {
        if (!IsValidUserId(id)) return null;
        var file = await AwsClient.GetObjectAsync(location, id + ".json", cancellation, LargestFile, Patience);
        // The game goes on drawing meanwhile.
        return await Task.Run(() => read(Encoding.UTF8.GetString(file)), cancellation);
    }
}
