namespace Ostra.Tests.UI;

/// <summary>Checks all lists in every frame for rows that fade out again after they have appeared.</summary>
sealed class RowWatch : IDisposable
{
    readonly Func<IEnumerable<Node>> _roots;
    readonly Dictionary<(RecyclingList List, int Row), float> _seen = [];
    readonly HashSet<string> _faults = [];
    readonly IDisposable _frames;

    public RowWatch(Func<IEnumerable<Node>> roots)
    {
        _roots = roots;
        _frames = Observable.EveryUpdate(Frames.Late).Subscribe(_ => Look());
    }

    public IReadOnlyCollection<string> Faults => _faults;

    public void Dispose() => _frames.Dispose();

    void Look()
    {
        foreach (var list in _roots().SelectMany(root => root.All<RecyclingList>()))
            foreach (var cell in list.VisibleCells)
            {
                if (cell.Node.Get<CanvasGroup>() is not { } group) continue;
                var key = (list, cell.Index);
                if (group.Alpha < _seen.GetValueOrDefault(key)) _faults.Add($"{list.Node.Parent?.Name}: rows fade out again");
                _seen[key] = group.Alpha;
            }
    }
}
