/*
 * Builds and shows the first list of the training screen as one flat list of rows of different
 * kinds. Setup turns events, series, categories and the boost state into rows, and the controller
 * opens them, gives each kind its height and passes taps on through two subjects. The cell holds
 * views for all the kinds and shows the ones that fit its row. Taps on entrances and series come
 * out of the view as observables, while an event banner enters its event by itself.
 */
using Ostra.Stores;

namespace Ostra.OutGame.TrainingStage;

/// <summary>The first list: events, series that are there for a time, then all kinds of training, two beside each other.</summary>
public sealed class TrainingStageListTopView : TrainingStagePage
{
    TrainingStageListTopController _controller = null!;

    public Observable<TrainingCategoryDTO> OnTapCell => _controller.OnSelectCategory;
    public Observable<SpecialStageGroupDTO> OnTapSeries => _controller.OnSelectSpecialStageBanner;

    public void Setup(IReadOnlyDictionary<TrainingStageKind, TrainingCategoryDTO> categories, IReadOnlyList<SpecialStageGroupDTO> series)
    {
        // The boost state is read only at this moment, so a later change appears when Setup runs
        // again.
        _controller.Open(MakeRows(EventBanners.Get(), categories.Values, series, TrainingStageStore.Instance.DropState.CurrentValue.Kind));
        // Must follow Open, because the jump looks for its row among the data that Open has put in
        // place.
        if (TrainingBoostStore.Instance.JumpToTrainingRows) _controller.JumpToTraining();
    }

    /// <summary>
    /// The order here is the order on the screen. Two events, three series, no boost and seven
    /// categories give rows 0-1 for events, 2 for a title, 3-5 for series, 6 for the second title
    /// and 7-10 for pairs of categories.
    /// </summary>
    static List<TrainingTopRowDTO> MakeRows(IEnumerable<IEventDto> events, IEnumerable<TrainingCategoryDTO> categories,
        IReadOnlyList<SpecialStageGroupDTO> series, TrainingBoostKind boost)
    {
        // Only the phase None drops an event. One in another phase than Open keeps its row, and
        // its banner shows the ended text.
        List<TrainingTopRowDTO> rows = [.. events.Where(home => home.State != EventPhase.None)
            .Select(home => new TrainingTopRowDTO(TrainingTopRowKind.EventBanner, EventInfo: home))];
        if (series.Count > 0) rows.Add(new(TrainingTopRowKind.SpecialStageTitle));
        rows.AddRange(series.OrderByDescending(one => one.SortKey)
            .Select(one => new TrainingTopRowDTO(TrainingTopRowKind.SpecialStageBanner, SpecialStageGroup: one)));
        rows.Add(new(TrainingTopRowKind.TrainingStageTitle));
        // The last arm stands for each boost kind that is neither None nor one of the two named
        // above it.
        if (boost != TrainingBoostKind.None) rows.Add(new(boost switch
        {
            TrainingBoostKind.TrainingBoost => TrainingTopRowKind.TrainingBoost,
            TrainingBoostKind.PlatinumVipPass => TrainingTopRowKind.PlatinumVipPass,
            _ => TrainingTopRowKind.TrainingBoostAndPlatinumVipPass,
        }));
        // Seven categories make four pairs, the last with nothing on its right. Only the first
        // pair becomes a RowUp, which makes it the one target that JumpToTraining looks for.
        foreach (var (i, pair) in categories.Chunk(2).Index())
        {
            var kind = i == 0 ? TrainingTopRowKind.TrainingDirectoryRowUp : TrainingTopRowKind.TrainingDirectoryRowDown;
            rows.Add(new(kind, pair[0], pair.ElementAtOrDefault(1)));
        }
        return rows;
    }
}

public sealed class TrainingStageListTopController : ScrollableListView.AnimationController<TrainingTopRowDTO, TrainingStageListTopCellView>
{
    readonly Subject<TrainingCategoryDTO> _categories = new();
    readonly Subject<SpecialStageGroupDTO> _series = new();

    public Observable<TrainingCategoryDTO> OnSelectCategory => _categories;
    public Observable<SpecialStageGroupDTO> OnSelectSpecialStageBanner => _series;

    /// <summary>
    /// Heights by kind, with 46 for both titles and the boost rows. A title, one series, another
    /// title and two directory rows come to 46 + 230 + 46 + 2 × 212 = 746, without any gaps.
    /// </summary>
    protected override float GetCellViewSize(int dataIndex) => _data[dataIndex].RowKind switch
    {
        TrainingTopRowKind.SpecialStageBanner => 230,
        TrainingTopRowKind.EventBanner => 122,
        TrainingTopRowKind.TrainingDirectoryRowUp or TrainingTopRowKind.TrainingDirectoryRowDown => 212,
        _ => 46,
    };

    /// <summary>
    /// Without categories FindIndex gives -1, which Max turns into the top of the list. The target
    /// is the first pair of categories, not the title or boost row before it.
    /// </summary>
    public void JumpToTraining() =>
        _scroller.JumpTo(Math.Max(0, _data.FindIndex(row => row.RowKind == TrainingTopRowKind.TrainingDirectoryRowUp)));

    /// <summary>
    /// Has to run once for a cell, not for each row it shows, or one tap would be reported several
    /// times. The subscriptions end with the cell.
    /// </summary>
    protected override void BindEvent(TrainingStageListTopCellView cell)
    {
        foreach (var entrance in cell.Entrances) entrance.OnSelect.Subscribe(_categories.OnNext).AddTo(cell);
        cell.Banner.OnSelect.Subscribe(_series.OnNext).AddTo(cell);
    }
}

/// <summary>A row of the first list. It contains the views of all kinds of rows, and shows those of its own kind.</summary>
public sealed class TrainingStageListTopCellView : ScrollableListView.AnimationCellView<TrainingTopRowDTO>
{
    Node _title = null!, _boost = null!, _directoryRow = null!;
    Text _titleText = null!, _boostText = null!;
    TrainingStageEntranceView _leftEntranceView = null!, _rightEntranceView = null!;
    SpecialStageBannerCellView _specialStageBanner = null!;
    TrainingStageEventBannerCellView _eventBanner = null!;

    public IEnumerable<TrainingStageEntranceView> Entrances => [_leftEntranceView, _rightEntranceView];
    public SpecialStageBannerCellView Banner => _specialStageBanner;

    /// <summary>
    /// Each part is switched on or off for each row, so a cell that showed another kind before
    /// keeps nothing of it visible. A null row leaves the parts as they are.
    /// </summary>
    public override void SetData(TrainingTopRowDTO? row)
    {
        base.SetData(row);
        if (row is null) return;
        var kind = row.RowKind;
        _title.Active = kind is TrainingTopRowKind.SpecialStageTitle or TrainingTopRowKind.TrainingStageTitle;
        if (_title.Active)
            _titleText.Value = LocalizedText.Get(kind == TrainingTopRowKind.SpecialStageTitle
                ? "training-stage-list-top-cell-view-special-stage-title" : "training-stage-list-top-cell-view-training-stage-title");
        _boost.Active = kind is TrainingTopRowKind.TrainingBoost or TrainingTopRowKind.PlatinumVipPass
            or TrainingTopRowKind.TrainingBoostAndPlatinumVipPass;
        if (_boost.Active) _boostText.Value = CommonTexts.GetText(kind switch
        {
            TrainingTopRowKind.TrainingBoost => "invoke_training_boost_training_stage_detail_popup_desc",
            TrainingTopRowKind.PlatinumVipPass => "invoke_platinum_training_stage_detail_popup_desc",
            _ => "invoke_training_boost_platinum_training_stage_detail_popup_desc",
        });
        _directoryRow.Active = row.Categories is not null;
        // Both entrances are set even when the row has no categories; they then get null, as the
        // right one does beside an odd last category.
        _leftEntranceView.Setup(row.Categories?.Left);
        _rightEntranceView.Setup(row.Categories?.Right);
        _eventBanner.Node.Active = row.EventInfo is not null;
        if (row.EventInfo is { } home) _eventBanner.Setup(home);
        _specialStageBanner.Node.Active = row.SpecialStageGroup is not null;
        if (row.SpecialStageGroup is { } series) _specialStageBanner.Setup(series, isEntrance: true);
    }
}
