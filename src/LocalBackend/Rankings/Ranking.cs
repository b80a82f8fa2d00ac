using System.Runtime.InteropServices;

namespace LocalBackend;

public readonly record struct RankingPlace(int Rank, string PlayerId, long Score);

/// <summary>
/// One event's scores, best first; of equal ones, the earlier. Kept sorted in an array: finding a place takes a binary
/// search, and a new score moves only the entries that it passes.
/// </summary>
public sealed class Ranking
{
    readonly List<Entry> _entries;
    readonly Dictionary<string, Entry> _byPlayer;

    public Ranking(IEnumerable<(string PlayerId, long Score, DateTime At)> scores)
    {
        _entries = [.. scores.Select(score => new Entry(score.Score, score.At.Ticks, score.PlayerId)).Order()];
        _byPlayer = _entries.ToDictionary(entry => entry.PlayerId);
    }

    public int Count => _entries.Count;

    public bool Contains(string playerId) => _byPlayer.ContainsKey(playerId);

    public long ScoreOf(string playerId) => _byPlayer[playerId].Score;

    public void Set(string playerId, long score, DateTime at)
    {
        var entry = new Entry(score, at.Ticks, playerId);
        if (!_byPlayer.TryGetValue(playerId, out var old)) _entries.Insert(~_entries.BinarySearch(entry), entry);
        else if (old.Score != score) Move(_entries.BinarySearch(old), ~_entries.BinarySearch(entry), entry);
        else return;
        _byPlayer[playerId] = entry;
    }

    public void Remove(string playerId)
    {
        if (_byPlayer.Remove(playerId, out var entry)) _entries.RemoveAt(_entries.BinarySearch(entry));
    }

    /// <summary>Moves an entry to its new place. Only the entries that it passes move, too.</summary>
    void Move(int from, int to, Entry entry)
    {
        var entries = CollectionsMarshal.AsSpan(_entries);
        if (to > from)
        {
            to--;
            entries[(from + 1)..(to + 1)].CopyTo(entries[from..]);
        }
        else entries[to..from].CopyTo(entries[(to + 1)..]);
        entries[to] = entry;
    }

    public RankingPlace PlaceOf(string playerId)
    {
        var entry = _byPlayer[playerId];
        return new(_entries.BinarySearch(entry) + 1, playerId, entry.Score);
    }

    /// <summary>The places from one rank to another, both included; fewer when the ranking ends before.</summary>
    public IEnumerable<RankingPlace> Places(int first, int last)
    {
        for (var rank = Math.Max(first, 1); rank <= Math.Min(last, _entries.Count); rank++)
            yield return new(rank, _entries[rank - 1].PlayerId, _entries[rank - 1].Score);
    }

    readonly record struct Entry(long Score, long Ticks, string PlayerId) : IComparable<Entry>
    {
        public int CompareTo(Entry other)
        {
            var order = other.Score.CompareTo(Score);
            order = order != 0 ? order : Ticks.CompareTo(other.Ticks);
            return order != 0 ? order : string.CompareOrdinal(PlayerId, other.PlayerId);
        }
    }
}
