using System.Diagnostics;

namespace Kestrune;

/// <summary>
/// Requests whose answer was lost. When the player tries the same again, it goes out under the same id: if the backend
/// had booked the first one, the second costs nothing and still brings the goods. Much later it is meant anew, as a like on another day
/// is another like, and so it is after something else was asked for there: who goes back to an old name wants it again.
/// </summary>
static class UnsettledRequests
{
    const int Capacity = 32;
    static readonly TimeSpan StillTheSame = TimeSpan.FromMinutes(5);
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
            Requests.RemoveAll(request => Stopwatch.GetElapsedTime(request.Since) > StillTheSame
                || request.Content != content && request.Content.StartsWith(path, StringComparison.Ordinal));
            var index = Requests.FindIndex(request => request.Content == content);
            if (index < 0) return null;
            var id = Requests[index].Id;
            Requests.RemoveAt(index);
            return id;
        }
    }

    public static void Clear()
    {
        lock (Requests)
        {
            Requests.Clear();
        }
    }
}
