namespace Engine;

/// <summary>What a <see cref="RecyclingList"/> shows: how many cells, how long each is, and the cells themselves.</summary>
public interface IListSource
{
    int Count { get; }
    float SizeOf(int index);

    /// <summary>Returns a cell from <see cref="RecyclingList.Take"/> that has been set up for this index.</summary>
    Cell CellFor(RecyclingList list, int index, int cellIndex);
}

/// <summary>One visible row of a list. It is used again for other rows, so its source sets everything each time.</summary>
public abstract class Cell : Component
{
    public int Index { get; internal set; }
    internal Template? Origin;
}

/// <summary>
/// A list of any length that keeps only the cells in view. Cells that leave are switched off and used again, with their
/// subscriptions.
/// </summary>
[Needs(typeof(ScrollArea))]
public sealed class RecyclingList : Component
{
    readonly List<Cell> _visible = [];
    readonly Dictionary<Template, Stack<Cell>> _free = [];
    float[] _starts = [0];
    Subject<Cell>? _shown;
    Subject<Unit>? _moved;
    Tween? _jump;
    int _count;
    bool _filling;

    public IListSource? Source { get; set; }
    public bool Vertical { get; set; } = true;
    public float Spacing { get; set; }
    public Edges Padding { get; set; }

    /// <summary>The scroll area that shows the cells. Disable it to prevent scrolling by drag, wheel or bar.</summary>
    public ScrollArea Scroll => field ??= Node.Get<ScrollArea>() ?? Node.Add<ScrollArea>();

    public IReadOnlyList<Cell> VisibleCells => _visible;

    /// <summary>A cell that has come into view.</summary>
    public Observable<Cell> Shown => _shown ??= new Subject<Cell>().AddTo(this);
    public Observable<Unit> Moved => _moved ??= new Subject<Unit>().AddTo(this);

    /// <summary>The scroll position in units, from 0 to <see cref="ScrollSize"/>.</summary>
    public float Position
    {
        get => Along(Scroll.Offset);
        set => Scroll.Offset = Vertical ? new(0, value) : new(value, 0);
    }

    public float ScrollSize => MathF.Max(0, Length - View);

    float View => Along(Box.Size);
    float Length => _starts[_count] - (_count > 0 ? Spacing : 0) + (Vertical ? Padding.Bottom : Padding.Right);

    protected internal override void OnCreate()
    {
        Scroll.Vertical = Vertical;
        Scroll.Horizontal = !Vertical;
        Scroll.Moved.Subscribe(_ =>
        {
            Fill();
            _moved?.OnNext(Unit.Default);
        }).AddTo(this);
        Box.Resized.Subscribe(_ => Fill()).AddTo(this);
    }

    /// <summary>Reloads everything from the source before it returns. <paramref name="at"/> is the new position: 0 = start, 1 = end.</summary>
    public void Reload(float at = 0)
    {
        _jump?.Kill();
        foreach (var cell in _visible) Free(cell);
        _visible.Clear();
        _count = Source?.Count ?? 0;
        if (_starts.Length < _count + 1) _starts = new float[Math.Max(_count + 1, _starts.Length * 2)];
        _starts[0] = Vertical ? Padding.Top : Padding.Left;
        for (var i = 0; i < _count; i++) _starts[i + 1] = _starts[i] + Source!.SizeOf(i) + Spacing;
        var content = Scroll.Content;
        if (Vertical)
        {
            content.AnchorMin = new(0, 1);
            content.AnchorMax = Vector2.One;
            content.Delta = new(content.FillsWidth ? content.Delta.X : 0, Length);
        }
        else
        {
            content.AnchorMin = Vector2.Zero;
            content.AnchorMax = new(0, 1);
            content.Delta = new(Length, 0);
        }
        content.Pivot = new(0, 1);
        Scroll.ShowBar();
        Position = Math.Clamp(at, 0, 1) * ScrollSize;
        Fill();
    }

    /// <summary>A free cell of that template, or a new one.</summary>
    public Cell Take(Template template)
    {
        if (_free.TryGetValue(template, out var free) && free.TryPop(out var cell))
        {
            cell.Node.Active = true;
            return cell;
        }
        cell = template.Create(Scroll.Content.Node).Get<Cell>()
            ?? throw new InvalidOperationException($"{template} has no cell on its root");
        cell.Origin = template;
        return cell;
    }

    /// <summary>Scrolls the start of the cell to the start of the view. If <paramref name="seconds"/> is 0, the list jumps there at once.</summary>
    public void JumpTo(int index, Ease ease = default, float seconds = 0, Action? done = null)
    {
        _jump?.Kill();
        if (_count == 0)
        {
            done?.Invoke();
            return;
        }
        index = Math.Clamp(index, 0, _count - 1);
        var to = index == 0 ? 0 : Math.Clamp(_starts[index] - Spacing, 0, ScrollSize);
        if (seconds <= 0)
        {
            Position = to;
            done?.Invoke();
            return;
        }
        _jump = Tween.Value(Position, to, seconds, value => Position = value).Ease(ease).Of(Node);
        if (done is not null) _jump.OnEnd(done);
    }

    void Fill()
    {
        if (_filling || Source is null) return;
        _filling = true;
        try
        {
            var from = Position;
            var to = from + View;
            var first = FirstAt(from);
            for (var i = _visible.Count - 1; i >= 0; i--)
            {
                var index = _visible[i].Index;
                if (index >= first && _starts[index] < to) continue;
                Free(_visible[i]);
                _visible.RemoveAt(i);
            }
            for (var index = first; index < _count; index++)
            {
                var isInView = index == first || _starts[index] < to;
                if (!isInView) break;
                var at = index - first;
                if (at < _visible.Count && _visible[at].Index == index) continue;
                var cell = Source.CellFor(this, index, at);
                cell.Index = index;
                Lay(cell, index);
                _visible.Insert(at, cell);
                _shown?.OnNext(cell);
            }
        }
        finally
        {
            _filling = false;
        }
    }

    /// <summary>The first cell that ends behind this place.</summary>
    int FirstAt(float place)
    {
        var low = 0;
        var high = _count;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (_starts[middle + 1] - Spacing <= place && _starts[middle + 1] > _starts[middle]) low = middle + 1;
            else high = middle;
        }
        return low;
    }

    void Lay(Cell cell, int index)
    {
        var box = cell.Box;
        var size = _starts[index + 1] - _starts[index] - Spacing;
        if (Vertical)
        {
            box.AnchorMin = new(0, 1);
            box.AnchorMax = Vector2.One;
            box.Pivot = new(.5f, 1);
            box.Delta = new(-Padding.Width, size);
            box.Anchored = new((Padding.Left - Padding.Right) / 2, -_starts[index]);
        }
        else
        {
            box.AnchorMin = Vector2.Zero;
            box.AnchorMax = new(0, 1);
            box.Pivot = new(0, .5f);
            box.Delta = new(size, -Padding.Height);
            box.Anchored = new(_starts[index], (Padding.Bottom - Padding.Top) / 2);
        }
    }

    void Free(Cell cell)
    {
        cell.Node.Active = false;
        if (cell.Origin is null) return;
        if (!_free.TryGetValue(cell.Origin, out var free)) _free[cell.Origin] = free = new();
        free.Push(cell);
    }

    float Along(Vector2 v) => Vertical ? v.Y : v.X;
}
