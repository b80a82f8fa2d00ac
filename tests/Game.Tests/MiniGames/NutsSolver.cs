using Ostra.Nuts.InGame.SortPuzzle;

namespace Ostra.Tests.MiniGames;

/// <summary>Finds a way through a nut puzzle without the extra bolt, by trying. It knows hidden colours, but moves no nut that a player couldn't.</summary>
sealed class NutsSolver
{
    const int Hidden = 'a' - '0';

    readonly (int Length, ContainerClearType Type)[] _bolts;
    readonly Dictionary<char, int> _counts;
    readonly HashSet<string> _seen = [];
    readonly List<(int From, int To)> _way = [];

    NutsSolver(NutsStageData stage)
    {
        _bolts = [.. stage.Placements.Where(place => !place.IsAddContainer).Select(place => (place.PieceCount, place.ClearType))];
        _counts = stage.Layout.SelectMany(row => row).CountBy(color => (char)('0' + color)).ToDictionary();
    }

    /// <returns>Pairs of bolts to tap, or null if there is no solution.</returns>
    public static IReadOnlyList<(int From, int To)>? Solve(NutsStageData stage)
    {
        var solver = new NutsSolver(stage);
        var nuts = solver._bolts.Select((_, i) => string.Concat(stage.Layout[i].Where(color => color != 0).Select(color => (char)('0' + color)))).ToArray();
        if (stage.HideGimmick) nuts = [.. nuts.Select(bolt => string.Concat(bolt.Select((nut, i) => i < bolt.Length - 1 ? (char)(nut + Hidden) : nut)))];
        return solver.Search([.. nuts.Select(Reveal)]) ? solver._way : null;
    }

    bool Search(string[] nuts)
    {
        if (nuts.Index().All(bolt => bolt.Item.Length == 0 || IsComplete(bolt.Index, bolt.Item))) return true;
        // Equal bolts may stand in any order.
        if (!_seen.Add(string.Join(' ', nuts.Select((bolt, i) => $"{bolt}{_bolts[i]}").Order(StringComparer.Ordinal)))) return false;
        foreach (var (from, to) in Moves(nuts).ToArray())
        {
            var source = nuts[from];
            var target = nuts[to];
            var count = Math.Min(source.Length - source.TrimEnd(source[^1]).Length, _bolts[to].Length - target.Length);
            var next = nuts.ToArray();
            (next[from], next[to]) = (Reveal(source[..^count]), target + source[^count..]);
            _way.Add((from, to));
            if (Search(next)) return true;
            _way.RemoveAt(_way.Count - 1);
        }
        return false;
    }

    /// <summary>All moves that make sense: first those onto equal nuts, then those onto empty bolts.</summary>
    IEnumerable<(int From, int To)> Moves(string[] nuts) =>
        from source in nuts.Index()
        where source.Item.Length > 0 && !IsComplete(source.Index, source.Item)
        from target in nuts.Index()
        where target.Index != source.Index && target.Item.Length < _bolts[target.Index].Length
            && (target.Item.Length > 0 ? target.Item[^1] == source.Item[^1]
                : source.Item.Distinct().Count() > 1 || _bolts[source.Index] != _bolts[target.Index])
        orderby target.Item.Length == 0
        select (source.Index, target.Index);

    bool IsComplete(int bolt, string nuts) =>
        _bolts[bolt].Type != ContainerClearType.UnableClear && nuts.Length == _bolts[bolt].Length && nuts.All(nut => nut == nuts[0])
        && (_bolts[bolt].Type != ContainerClearType.Match || _counts[nuts[0]] == nuts.Length);

    static string Reveal(string bolt)
    {
        if (bolt.Length == 0 || bolt[^1] < 'a') return bolt;
        var rest = bolt.TrimEnd(bolt[^1]);
        return rest + new string((char)(bolt[^1] - Hidden), bolt.Length - rest.Length);
    }
}
