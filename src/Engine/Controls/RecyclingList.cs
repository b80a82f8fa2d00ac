namespace Engine;

/// <summary>What a <see cref="RecyclingList"/> shows: how many cells, how long each is, and the cells themselves.</summary>
public interface IListSource
{
    int Count { get; }
    float SizeOf(int index);

    /// <summary>Returns a cell from <see cref="RecyclingList.RentCell"/> that has been set up for this index.</summary>
    Cell CellFor(RecyclingList list, int index, int cellIndex);
}

/// <summary>One visible row of a list. It is used again for other rows, so its source sets everything each time.</summary>
public abstract class Cell : Component
{
    public int Index { get; internal set; }
    internal Template? SourceTemplate;
}

/// <summary>
/// A list of any length that keeps only the cells in view. Cells that leave are switched off and used again, with their
/// subscriptions.
/// </summary>
[Needs(typeof(ScrollArea))]
public sealed class RecyclingList : Component
{
    readonly List<Cell> _visible = [];
    readonly Dictionary<Template, Stack<Cell>> _unusedCells = [];
    float[] _cellStarts = [0];
    Subject<Cell>? _shown;
    Subject<Unit>? _moved;
    Tween? _jump;
    int _count;
    bool _isUpdating;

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
        get => AlongAxis(Scroll.Offset);
        set => Scroll.Offset = Vertical ? new(0, value) : new(value, 0);
    }

    public float ScrollSize => MathF.Max(0, ContentLength - ViewLength);

    float ViewLength => AlongAxis(Box.Size);
    float ContentLength => _cellStarts[_count] - (_count > 0 ? Spacing : 0) + (Vertical ? Padding.Bottom : Padding.Right);

    protected internal override void OnCreate()
    {
        Scroll.Vertical = Vertical;
        Scroll.Horizontal = !Vertical;
        Scroll.Moved.Subscribe(_ =>
        {
            UpdateCells();
            _moved?.OnNext(Unit.Default);
        }).AddTo(this);
        Box.Resized.Subscribe(_ => UpdateCells()).AddTo(this);
    }

    /// <summary>Reloads everything from the source before it returns. <paramref name="at"/> is the new position: 0 = start, 1 = end.</summary>
    public void Reload(float at = 0)
    {
        _jump?.Kill();
        foreach (var cell in _visible) Release(cell);
        _visible.Clear();
        _count = Source?.Count ?? 0;
        if (_cellStarts.Length < _count + 1) _cellStarts = new float[Math.Max(_count + 1, _cellStarts.Length * 2)];
        _cellStarts[0] = Vertical ? Padding.Top : Padding.Left;
        for (var i = 0; i < _count; i++) _cellStarts[i + 1] = _cellStarts[i] + Source!.SizeOf(i) + Spacing;
        var content = Scroll.Content;
        if (Vertical)
        {
            content.AnchorMin = new(0, 1);
            content.AnchorMax = Vector2.One;
            content.Delta = new(content.FillsWidth ? content.Delta.X : 0, ContentLength);
        }
        else
        {
            content.AnchorMin = Vector2.Zero;
            content.AnchorMax = new(0, 1);
            content.Delta = new(ContentLength, 0);
        }
        content.Pivot = new(0, 1);
        Scroll.ShowBar();
        Position = Math.Clamp(at, 0, 1) * ScrollSize;
        UpdateCells();
    }

    /// <summary>A free cell of that template, or a new one.</summary>
    public Cell RentCell(Template template)
    {
        if (_unusedCells.TryGetValue(template, out var unused) && unused.TryPop(out var cell))
        {
            cell.Node.Active = true;
            return cell;
        }
        cell = template.Create(Scroll.Content.Node).Get<Cell>()
            ?? throw new InvalidOperationException($"{template} has no cell on its root");
        cell.SourceTemplate = template;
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
        var to = index == 0 ? 0 : Math.Clamp(_cellStarts[index] - Spacing, 0, ScrollSize);
        if (seconds <= 0)
        {
            Position = to;
            done?.Invoke();
            return;
        }
        _jump = Tween.Value(Position, to, seconds, value => Position = value).Ease(ease).Of(Node);
        if (done is not null) _jump.OnEnd(done);
    }

    void UpdateCells()
    {
        if (_isUpdating || Source is null) return;
        _isUpdating = true;
        try
        {
            var viewStart = Position;
            var viewEnd = viewStart + ViewLength;
            var first = FirstEndingAfter(viewStart);
            for (var i = _visible.Count - 1; i >= 0; i--)
            {
                var index = _visible[i].Index;
                if (index >= first && _cellStarts[index] < viewEnd) continue;
                Release(_visible[i]);
                _visible.RemoveAt(i);
            }
            for (var index = first; index < _count; index++)
            {
                var isInView = index == first || _cellStarts[index] < viewEnd;
                if (!isInView) break;
                var at = index - first;
                if (at < _visible.Count && _visible[at].Index == index) continue;
                var cell = Source.CellFor(this, index, at);
                cell.Index = index;
                PlaceCell(cell, index);
                _visible.Insert(at, cell);
                _shown?.OnNext(cell);
            }
        }
        finally
        {
            _isUpdating = false;
        }
    }

    /// <summary>The first cell that ends behind this place.</summary>
    int FirstEndingAfter(float position)
    {
        var low = 0;
        var high = _count;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (_cellStarts[middle + 1] - Spacing <= position && _cellStarts[middle + 1] > _cellStarts[middle]) low = middle + 1;
            else high = middle;
        }
        return low;
    }

    void PlaceCell(Cell cell, int index)
    {
        var box = cell.Box;
        var size = _cellStarts[index + 1] - _cellStarts[index] - Spacing;
        if (Vertical)
        {
            box.AnchorMin = new(0, 1);
            box.AnchorMax = Vector2.One;
            box.Pivot = new(.5f, 1);
            box.Delta = new(-Padding.Width, size);
            box.Anchored = new((Padding.Left - Padding.Right) / 2, -_cellStarts[index]);
        }
        else
        {
            box.AnchorMin = Vector2.Zero;
            box.AnchorMax = new(0, 1);
            box.Pivot = new(0, .5f);
            box.Delta = new(size, -Padding.Height);
            box.Anchored = new(_cellStarts[index], (Padding.Bottom - Padding.Top) / 2);
        }
    }

    void Release(Cell cell)
    {
        cell.Node.Active = false;
        if (cell.SourceTemplate is null) return;
        if (!_unusedCells.TryGetValue(cell.SourceTemplate, out var unused)) _unusedCells[cell.SourceTemplate] = unused = new();
        unused.Push(cell);
    }

    float AlongAxis(Vector2 v) => Vertical ? v.Y : v.X;
}
