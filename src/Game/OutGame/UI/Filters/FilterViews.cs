using Shared.Audio;

namespace Ostra.OutGame.UI;

/// <summary>A row of toggles, such as stars or colours, of which any number can be on. They are numbered from 1.</summary>
public sealed class FilterTogglesView : Component
{
    Toggle[] _toggles = [];
    readonly Subject<Unit> _changed = new();

    /// <summary>Emitted when the player changes a toggle.</summary>
    public Observable<Unit> Changed => _changed;
    public IEnumerable<int> Chosen => _toggles.Index().Where(toggle => toggle.Item.On).Select(toggle => toggle.Index + 1);

    /// <summary>Whether there are no toggles, as not every list has all filters.</summary>
    public bool IsEmpty => _toggles.Length == 0;

    public void SetChosen(IEnumerable<int> numbers)
    {
        var chosen = numbers.ToHashSet();
        foreach (var (i, toggle) in _toggles.Index()) toggle.SetSilently(chosen.Contains(i + 1));
    }

    public void ShowKey(int number, bool isShown) => _toggles[number - 1].Node.Active = isShown;

    protected override void OnCreate()
    {
        foreach (var toggle in _toggles)
            toggle.Changed.WithSe(SoundCatalogue.Se.Select).Subscribe(_ => _changed.OnNext(Unit.Default)).AddTo(this);
    }
}

/// <summary>The tags by which a list is filtered, two in a line, and a button for the page where they are picked.</summary>
public sealed class TagFilterRowView : Component
{
    Text _titleText = null!;
    Node _names = null!, _anyText = null!;
    Template _name = null!;
    CommonButton _arrowButton = null!;

    public string Title => _titleText.Value;
    public IReadOnlyList<string> Tags { get; private set; } = [];
    public IReadOnlyList<string> Selected { get; private set; } = [];
    public Observable<Unit> OnSelect => _arrowButton.OnClick;

    public void SetData(string title, IReadOnlyList<string> tags, IReadOnlyList<string> selected)
    {
        _titleText.Value = title;
        Tags = tags;
        SetSelected(selected);
    }

    public void SetSelected(IReadOnlyList<string> selected)
    {
        Selected = selected;
        foreach (var child in _names.Children.ToArray()) child.Destroy();
        foreach (var word in selected) _name.Create(_names).Below<Text>(inactive: true)!.Value = word;
        _names.Active = selected.Count > 0;
        _anyText.Active = selected.Count == 0;
    }
}

/// <summary>A tag to pick.</summary>
public sealed class TagFilterListRowCellView : SelectableScrollGridListView.RowCellView<TagFilterRowDto, TagFilterListRowCellView>
{
    Node _on = null!, _off = null!;
    Text[] _labelTexts = [];

    protected override void OnCreate() => _input.Clicked.WithSe(SoundCatalogue.Se.Select).Subscribe(_ =>
    {
        _data!.IsSelected = !_data.IsSelected;
        SetData(_data);
    }).AddTo(this);

    public override void SetData(TagFilterRowDto? tag)
    {
        base.SetData(tag);
        if (tag is null) return;
        foreach (var text in _labelTexts) text.Value = tag.Tag;
        _on.Active = tag.IsSelected;
        _off.Active = !tag.IsSelected;
    }
}

public sealed class TagFilterListCellView : SelectableScrollGridListView.CellView<TagFilterRowDto, TagFilterListRowCellView>;

/// <summary>All tags, three in a line.</summary>
public sealed class TagFilterListController
    : SelectableScrollGridListView.Controller<TagFilterRowDto, TagFilterListCellView, TagFilterListRowCellView>
{
    protected override int NumberOfCellsPerRow => 3;
    protected override float CellViewSize => 64;

    public IReadOnlyList<string> Selected => [.. _data.Where(tag => tag.IsSelected).Select(tag => tag.Tag)];
}
