namespace Ostra.Debugging;

/// <summary>The lines of a page. Each kind of entry has its own template.</summary>
public sealed class DebugPanelList : ScrollableListView.Controller<DebugEntry, DebugEntryCell>
{
    const float NoteHeight = 200;

    Template _valueCell = null!, _noteCell = null!;
    readonly Subject<DebugButton> _pressed = new();

    public Observable<DebugButton> Pressed => _pressed;

    protected override float CellViewSize => 48;
    protected override float GetCellViewSize(int dataIndex) => _data[dataIndex] is DebugNote ? NoteHeight : CellViewSize;
    protected override Template TemplateOf(int dataIndex) =>
        _data[dataIndex] switch { DebugValue => _valueCell, DebugNote => _noteCell, _ => _cellViewPrefab };

    protected override void BindEvent(DebugEntryCell cell) => (cell as DebugButtonCell)?.Pressed.Subscribe(_pressed.OnNext).AddTo(this);
}

public abstract class DebugEntryCell : ScrollableListView.CellView<DebugEntry>
{
    protected Text _name = null!;

    public override void SetData(DebugEntry? entry)
    {
        base.SetData(entry);
        _name.Value = entry?.Name ?? "";
    }
}

public sealed class DebugNoteCell : DebugEntryCell;

public sealed class DebugButtonCell : DebugEntryCell
{
    CommonButton _button = null!;
    DebugButton? _entry;

    public Observable<DebugButton> Pressed => _button.OnClick.Select(_ => _entry!);

    public override void SetData(DebugEntry? entry)
    {
        base.SetData(entry);
        _entry = entry as DebugButton;
    }
}

/// <summary>Shows a value to edit. Follows changes made elsewhere.</summary>
public sealed class DebugValueCell : DebugEntryCell
{
    TextField _field = null!;
    CommonButton _less = null!, _more = null!;
    Toggle _switch = null!;
    DebugValue? _value;

    protected override void OnCreate()
    {
        _field.Ended.Subscribe(text => _value?.Take(text)).AddTo(this);
        _less.OnClick.Subscribe(_ => _value?.Step(-1)).AddTo(this);
        _more.OnClick.Subscribe(_ => _value?.Step(1)).AddTo(this);
        _switch.Changed.Subscribe(isOn => _value?.Set(isOn)).AddTo(this);
    }

    public override void SetData(DebugEntry? entry)
    {
        // Apply what is still being typed to the line that was here before.
        _field.End();
        base.SetData(entry);
        _value = entry as DebugValue;
        if (_value is null) return;
        _switch.Node.Active = _value.IsSwitch;
        _field.Node.Active = !_value.IsSwitch;
        _less.Node.Active = _more.Node.Active = _value.HasSteps;
        ShowValue();
    }

    protected override void OnUpdate() => ShowValue();

    void ShowValue()
    {
        if (_value is null || _field.IsFocused) return;
        if (_value.IsSwitch) _switch.SetSilently((bool)_value.Get());
        else _field.Text = _value.Text;
    }
}
