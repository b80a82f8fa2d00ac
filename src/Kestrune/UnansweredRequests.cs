using System.Diagnostics;

namespace Kestrune;

/// <summary>
/// Requests whose answer was lost. If the player repeats one, it is sent with the same id: if the backend had carried out the first,
/// the player doesn't pay twice and still gets the goods. After five minutes, it counts as a new request, as the player may like the same
/// hideout again the next day. The same is true after a different request to the same endpoint: a name may be changed to A, to B and back to A.
/// </summary>
static class UnansweredRequests
{
    const int Capacity = 32;
    static readonly TimeSpan MaxAge = TimeSpan.FromMinutes(5);
    static readonly List<(string Content, string Id, long Since)> Requests = [];

    public static void Put(string content, string id)
    {
        lock (Requests)
        {
            if (Requests.Count == Capacity) Requests.RemoveAt(0);
            Requests.Add((content, id, Stopwatch.GetTimestamp()));
        }
    }

    public static string? Take(string content)
    {
        lock (Requests)
        {
            var path = content[..(content.IndexOf('\n') + 1)];
            Requests.RemoveAll(request => Stopwatch.GetElapsedTime(request.Since) > MaxAge);
            Requests.RemoveAll(request => request.Content != content && request.Content.StartsWith(path, StringComparison.Ordinal));
            var index = Requests.FindIndex(request => request.Content == content);
            if (index < 0) return null;
            var id = Requests[index].Id;
            Requests.RemoveAt(index);
            return id;
        }
    }
}
