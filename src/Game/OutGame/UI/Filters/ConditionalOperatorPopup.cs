using Shared.Audio;

namespace Ostra.OutGame.UI;

/// <summary>How early the player's choice counts. Each step includes those before it.</summary>
public enum ChoiceCounts
{
    /// <summary>With the yes button.</summary>
    WhenDecided,

    /// <summary>Words once they are picked, even if the filters are closed then.</summary>
    WithWords,

    /// <summary>A new sort key at once; closing keeps the filters, too.</summary>
    WithSortKey,

    /// <summary>The list behind follows each change.</summary>
    AtOnce,
}

/// <summary>
/// How a list is sorted and filtered: sort keys, rows of filters, and a second page with words to pick from. It changes no list
/// itself; whoever opened it takes the choice from <see cref="Decided"/>.
/// </summary>
public abstract class ConditionalOperatorPopup<TConditional> : BasePopup where TConditional : class
{
    const float MaxFilterHeight = 560;

    Node _mainPage = null!, _tagPage = null!;
    ScrollArea _filterArea = null!;
    Text _titleText = null!;
    TagFilterListController _tagFilterController = null!;
    CommonButton _yesButton = null!, _closeButton = null!;
    CommonTextButton _resetButton = null!;

    /// <summary>In the order of the sort keys.</summary>
    TabStrip _sortKeys = null!;
    readonly Subject<TConditional> _decided = new();
    TConditional _before = null!;
    string _title = "";
    TagFilterRowView? _openRow;
    /// <summary>Picked when the page with the words was opened.</summary>
    IReadOnlyList<string> _tagsBefore = [];

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    protected virtual ChoiceCounts Counts => ChoiceCounts.WhenDecided;

    /// <summary>The player has chosen, perhaps the same as before.</summary>
    public Observable<TConditional> Decided => _decided;

    protected int SortKey { get => _sortKeys.Current; set => _sortKeys.Open(value); }

    protected void HideSortKey(int key) => _sortKeys.Hide(key);

    protected override void OnCreate()
    {
        TakesEnter = true;
        _ = new ContentHeightLimiter(_filterArea, null, MaxFilterHeight);
    }

    /// <summary>Sets all controls.</summary>
    protected abstract void Fill(TConditional conditional);

    /// <summary>What the controls say now; the rest stays as it was.</summary>
    protected abstract TConditional Read(TConditional before);
    protected abstract TConditional Cleared(TConditional conditional);

    public void SetUp(TConditional conditional)
    {
        (_before, _title) = (conditional, _titleText.Value);
        Fill(conditional);
        _sortKeys.Opened.Subscribe(_ => Report(ChoiceCounts.WithSortKey)).AddTo(this);
        foreach (var toggles in Node.All<FilterTogglesView>(inactive: true))
            toggles.Changed.Subscribe(_ => Report(ChoiceCounts.AtOnce)).AddTo(this);
        _tagFilterController.OnSelect.Subscribe(_ => OnTagPicked()).AddTo(this);
        foreach (var row in Node.All<TagFilterRowView>(inactive: true)) row.OnSelect.Subscribe(_ => OpenTagPage(row)).AddTo(this);
        ShowPage(isTags: false);

        _resetButton.WhenTapped(() =>
        {
            Fill(_before = Cleared(_before));
            ShowPage(isTags: false);
            Report(ChoiceCounts.WithSortKey);
        });
        _yesButton.Setup(SoundCatalogue.Se.Collect);
        _yesButton.OnClick.Subscribe(_ => Decide()).AddTo(this);
        _closeButton.SetSeEnabled(false);
        _closeButton.OnClick.Subscribe(_ => Leave()).AddTo(this);
        Show();
    }

    /// <param name="counts">From which step on this counts.</param>
    void Report(ChoiceCounts counts)
    {
        if (Counts >= counts) _decided.OnNext(Read(_before));
    }

    void OnTagPicked()
    {
        if (Counts < ChoiceCounts.AtOnce || _openRow is not { } row) return;
        row.SetSelected(_tagFilterController.Selected);
        Report(ChoiceCounts.AtOnce);
    }

    /// <summary>From the words back to the filters with what was picked; from there back to the list.</summary>
    void Decide()
    {
        if (_openRow is { } row)
        {
            row.SetSelected(_tagFilterController.Selected);
            ShowPage(isTags: false);
            Report(ChoiceCounts.WithWords);
            return;
        }
        Report(ChoiceCounts.WhenDecided);
        Hide();
    }

    void Leave()
    {
        if (_openRow is not { } row)
        {
            Report(ChoiceCounts.WithSortKey);
            Hide();
        }
        else
        {
            row.SetSelected(_tagsBefore);
            Report(ChoiceCounts.WithSortKey);
            PlaySe(SoundCatalogue.Se.Close);
            ShowPage(isTags: false);
        }
    }

    void OpenTagPage(TagFilterRowView row)
    {
        (_openRow, _tagsBefore) = (row, row.Selected);
        ShowPage(isTags: true);
        _tagFilterController.Setup(row.Tags.Select(tag => new TagFilterRowDto(tag, row.Selected.Contains(tag))));
    }

    void ShowPage(bool isTags)
    {
        if (!isTags) _openRow = null;
        (_mainPage.Active, _tagPage.Active) = (!isTags, isTags);
        _titleText.Value = _openRow?.Title ?? _title;
    }
}
