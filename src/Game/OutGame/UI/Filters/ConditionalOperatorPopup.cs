using Ostra.UI;
using Shared.Audio;

namespace Ostra.OutGame.UI;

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

    /// <summary>The list behind follows each change, and closing keeps it. Else only the yes button counts.</summary>
    protected virtual bool AppliesAtOnce => false;

    /// <summary>The player has chosen, perhaps the same as before.</summary>
    public Observable<TConditional> Decided => _decided;

    /// <summary>A new sort key counts before the player decides, and closing keeps what was chosen.</summary>
    protected virtual bool CountsAtOnce => false;

    /// <summary>Words that were picked count even if the filters are closed without a decision.</summary>
    protected virtual bool KeepsWords => false;

    protected int SortKey { get => _sortKeys.Current; set => _sortKeys.Open(value); }

    protected void HideSortKey(int key) => _sortKeys.Hide(key);

    protected override void OnCreate() => _ = new ContentHeightLimiter(_filterArea, null, MaxFilterHeight);

    /// <summary>Sets all controls.</summary>
    protected abstract void Fill(TConditional conditional);

    /// <summary>What the controls say now; the rest stays as it was.</summary>
    protected abstract TConditional Read(TConditional before);
    protected abstract TConditional Cleared(TConditional conditional);

    public void SetUp(TConditional conditional)
    {
        (_before, _title) = (conditional, _titleText.Value);
        Fill(conditional);
        _sortKeys.Opened.Subscribe(_ => OnChanged()).AddTo(this);
        foreach (var toggles in Node.All<FilterTogglesView>(inactive: true)) toggles.Changed.Subscribe(_ => OnChanged()).AddTo(this);
        _tagFilterController.OnSelect.Subscribe(_ => OnTagPicked()).AddTo(this);
        foreach (var row in Node.All<TagFilterRowView>(inactive: true)) row.OnSelect.Subscribe(_ => OpenTagPage(row)).AddTo(this);
        ShowPage(isTags: false);

        _resetButton.OnClickDefendChattering.Subscribe(_ =>
        {
            Fill(Cleared(_before));
            ShowPage(isTags: false);
            if (CountsAtOnce) Report();
        }).AddTo(this);
        if (CountsAtOnce) _sortKeys.Opened.Subscribe(_ => Report()).AddTo(this);
        _yesButton.Setup(SoundCatalogue.Se.Collect);
        _yesButton.OnClick.Subscribe(_ => Decide()).AddTo(this);
        _closeButton.SetSeEnabled(false);
        _closeButton.OnClick.Subscribe(_ => Leave()).AddTo(this);
        Show();
    }

    void OnChanged()
    {
        if (AppliesAtOnce) _decided.OnNext(Read(_before));
    }

    void OnTagPicked()
    {
        if (!AppliesAtOnce || _openRow is not { } row) return;
        row.SetSelected(_tagFilterController.Selected);
        OnChanged();
    }

    /// <summary>From the words back to the filters with what was picked; from there back to the list.</summary>
    void Decide()
    {
        if (_openRow is { } row)
        {
            row.SetSelected(_tagFilterController.Selected);
            ShowPage(isTags: false);
            if (KeepsWords) Report();
            return;
        }
        Report();
        Hide();
    }

    void Report() => _decided.OnNext(Read(_before));

    void Leave()
    {
        if (_openRow is not { } row)
        {
            if (CountsAtOnce) Report();
            Hide();
        }
        else
        {
            row.SetSelected(_tagsBefore);
            OnChanged();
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
