using Shared.Audio;

namespace Ostra.OutGame.UI;

/// <summary>When changes to the filters take effect. Each value includes those before it.</summary>
public enum FilterTiming
{
    /// <summary>When the player taps the yes button.</summary>
    WhenDecided,

    /// <summary>When the player confirms the tags that they have picked, even if they close the popup afterwards without the yes button.</summary>
    WithTags,

    /// <summary>When the player changes the sort key, resets the filters, or closes the popup.</summary>
    WithSortKey,

    /// <summary>When the player changes anything.</summary>
    AtOnce,
}

/// <summary>
/// Sorts and filters a list: sort keys, rows of filters, and a second page with tags to pick from. The popup
/// doesn't change the list itself. The code that opened it gets the choice from <see cref="Decided"/>.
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

    /// <summary>One tab for each sort key. The index of the tab is the number of the key.</summary>
    TabStrip _sortKeys = null!;
    readonly Subject<TConditional> _decided = new();
    TConditional _before = null!;
    string _title = "";
    TagFilterRowView? _openRow;
    /// <summary>The tags that were picked when the page with the tags was opened.</summary>
    IReadOnlyList<string> _tagsBefore = [];

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    protected virtual FilterTiming Timing => FilterTiming.WhenDecided;

    /// <summary>Emits the player's choice, even if it is the same as before.</summary>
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

    /// <summary>Returns a copy of `before` with the values of the controls.</summary>
    protected abstract TConditional Read(TConditional before);
    protected abstract TConditional Cleared(TConditional conditional);

    public void SetUp(TConditional conditional)
    {
        _before = conditional;
        _title = _titleText.Value;
        Fill(conditional);
        _sortKeys.Opened.Subscribe(_ => Report(FilterTiming.WithSortKey)).AddTo(this);
        foreach (var toggles in Node.All<FilterTogglesView>(inactive: true))
            toggles.Changed.Subscribe(_ => Report(FilterTiming.AtOnce)).AddTo(this);
        _tagFilterController.OnSelect.Subscribe(_ => OnTagPicked()).AddTo(this);
        foreach (var row in Node.All<TagFilterRowView>(inactive: true)) row.OnSelect.Subscribe(_ => OpenTagPage(row)).AddTo(this);
        ShowPage(isTags: false);

        _resetButton.WhenTapped(() =>
        {
            _before = Cleared(_before);
            Fill(_before);
            ShowPage(isTags: false);
            Report(FilterTiming.WithSortKey);
        });
        _yesButton.Setup(SoundCatalogue.Se.Collect);
        _yesButton.OnClick.Subscribe(_ => Decide()).AddTo(this);
        _closeButton.SetSeEnabled(false);
        _closeButton.OnClick.Subscribe(_ => Leave()).AddTo(this);
        Show();
    }

    /// <param name="timing">The first value of `Timing` for which this change takes effect.</param>
    void Report(FilterTiming timing)
    {
        if (Timing >= timing) _decided.OnNext(Read(_before));
    }

    void OnTagPicked()
    {
        if (Timing < FilterTiming.AtOnce || _openRow is not { } row) return;
        row.SetSelected(_tagFilterController.Selected);
        Report(FilterTiming.AtOnce);
    }

    /// <summary>On the page with the tags, keeps the picked ones and returns to the filters. On the page with the filters, closes the popup.</summary>
    void Decide()
    {
        if (_openRow is { } row)
        {
            row.SetSelected(_tagFilterController.Selected);
            ShowPage(isTags: false);
            Report(FilterTiming.WithTags);
            return;
        }
        Close(FilterTiming.WhenDecided);
    }

    void Leave()
    {
        if (_openRow is not { } row) Close(FilterTiming.WithSortKey);
        else
        {
            row.SetSelected(_tagsBefore);
            Report(FilterTiming.WithSortKey);
            PlaySe(SoundCatalogue.Se.Close);
            ShowPage(isTags: false);
        }
    }

    /// <summary>Closes the popup. If changes take effect at once, there is nothing left to report, and the list behind keeps its position.</summary>
    void Close(FilterTiming timing)
    {
        if (Timing != FilterTiming.AtOnce) Report(timing);
        Hide();
    }

    void OpenTagPage(TagFilterRowView row)
    {
        _openRow = row;
        _tagsBefore = row.Selected;
        ShowPage(isTags: true);
        _tagFilterController.Setup(row.Tags.Select(tag => new TagFilterRowDto(tag, row.Selected.Contains(tag))));
    }

    void ShowPage(bool isTags)
    {
        if (!isTags) _openRow = null;
        _mainPage.Active = !isTags;
        _tagPage.Active = isTags;
        _titleText.Value = _openRow?.Title ?? _title;
    }
}
