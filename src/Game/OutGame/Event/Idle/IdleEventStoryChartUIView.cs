/*
 * Builds a chart of story chapters for each course and lets the player switch between them,
 * request a chapter or close the scene. StoryChartStore drives it: published charts go to
 * BuildAsync, which creates the cards, waits for their heights, arranges them and only then draws
 * the lines between them. Select shows one course, whether a tab or the store asked for it.
 * Tapping a card only publishes a request, and the store's dim and undim signals hide and restore
 * the panel around a story.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Event.Idle;

public sealed class IdleEventStoryChartRootView : SimpleRootView;

/// <summary>Shows the chapters of the story, with a chart for each of the two courses. Completed chapters can be replayed.</summary>
public sealed class IdleEventStoryChartUIView : SimpleViewBase
{
    [States("Show", "Hide")]
    ClipPlayer _animation = null!;
    Image _background = null!, _banner = null!;
    ProgressGaugeView _progress = null!;
    Node _blackBg = null!, _hidePanel = null!, _lockBallon = null!;
    TabStrip _selectTabs = null!;
    Toggle _limitedTab = null!;
    CommonButton _backButton = null!;

    /// <summary>One for each course.</summary>
    List<ScrollArea> _chartAreas = [];
    Template _nodeObject = null!, _connectLine = null!;
    float _columnWidth = 300, _rowSpace = 72, _margin = 40;

    static StoryChartStore Charts => StoryChartStore.Instance;

    public override void Setup()
    {
        _banner.Sprite = ResourceLoader.LoadEventBanner(EventKind.Idle, IdleEventModel.Instance.EventId);
        // Also false if there is no player data, so the limited tab is then locked too.
        var isOpen = IdleEventModel.Instance.PlayerIdle is { CurrentLimitedChapterId: > 0 };
        _limitedTab.Interactable = isOpen;
        _lockBallon.Active = !isOpen;
        _selectTabs.Opened.Subscribe(Select).AddTo(this);
        _backButton.OnClickOnce.Subscribe(_ => Node.Run(CloseAsync)).AddTo(this);
        Charts.ChartsPublished.Subscribe(charts => Node.Run(() => BuildAsync(charts))).AddTo(this);
        Charts.TabSelected.Subscribe(tab =>
        {
            _selectTabs.Open(tab);
            // Sets the contents itself instead of relying on Open to emit. Select only assigns
            // values, so running it twice changes nothing.
            Select(tab);
        }).AddTo(this);
        Charts.DimRequested.Subscribe(_ => SetStoryPlaying(true)).AddTo(this);
        Charts.UndimRequested.Subscribe(_ => SetStoryPlaying(false)).AddTo(this);
    }

    void SetStoryPlaying(bool isPlaying)
    {
        _blackBg.Active = isPlaying;
        _hidePanel.Active = !isPlaying;
    }

    void Select(int tab)
    {
        // The tab number indexes the progress, the backgrounds and the chart areas, so all of them
        // must list the courses in the same order.
        var (cleared, total) = Charts.CourseProgress[tab];
        _progress.Setup(cleared, total);
        _background.Sprite = ResourceLoader.LoadOutGameBackground(Charts.ChartBackgroundPaths[tab]);
        foreach (var (index, area) in _chartAreas.Index()) area.Node.Active = index == tab;
    }

    async Task BuildAsync(IReadOnlyList<IReadOnlyList<StoryChartNodeDto>> charts)
    {
        // Pairs charts and areas by position and ignores any surplus. The lists are built at once:
        // left lazy, the cards would only be created after the wait, and again at each pass.
        var nodes = charts.Zip(_chartAreas,
            (chart, area) =>
                (area, area.Content, Chapters: chart.Select(chapter => MakeNode(chapter, area.Content.Node)).ToList())).ToList();
        // The height of a card depends on its text, which is laid out in the next frame.
        await Wait.Frames(1, Node.Life);
        foreach (var (area, content, chapters) in nodes)
        {
            Arrange(content, area.Box.Width, chapters);
            foreach (var chapter in chapters)
            {
                // Parents are only looked for in the same chart. An id that is not found there
                // gets no line.
                var parents = chapters.Where(other => chapter.Chapter.ParentChartIds.Contains(other.Chapter.ChartId));
                foreach (var parent in parents) Connect(parent, chapter, content.Node);
            }
        }
        _animation.Play("Show");
    }

    void Connect(StoryChartNodeView parent, StoryChartNodeView chapter, Node content)
    {
        var line = _connectLine.Create<GraphLineView>(content);
        // Goes before the cards among the children, so that it lies beneath them.
        line.Node.Index = 0;
        line.Connect(parent.Bottom, chapter.Top, chapter.Chapter.IsUnlocked && parent.Chapter.IsCleared);
    }

    StoryChartNodeView MakeNode(StoryChartNodeDto chapter, Node content)
    {
        var node = _nodeObject.Create<StoryChartNodeView>(content);
        node.Setup(chapter);
        node.NodeButton.WhenTapped(() => EventBus.Instance.Publish(new IdleStoryChartRequestAction(chapter.StoryIds)));
        return node;
    }

    /// <summary>Arranges the cards in rows, each as high as its highest card. A narrow chart is centred.</summary>
    void Arrange(Box content, float minWidth, List<StoryChartNodeView> chapters)
    {
        var height = _margin;
        // Groups come in the order in which their rows first appear, so the chapters must already
        // be sorted by row. With the margin of 40 and a highest card of 200, the first row lies at
        // -40 and the second at -(40 + 200 + 72) = -312.
        foreach (var row in chapters.GroupBy(node => node.Chapter.Row))
        {
            foreach (var node in row) node.Box.Anchored = new(node.Chapter.ColumnPosition * _columnWidth, -height);
            height += row.Max(node => node.Box.Height) + _rowSpace;
        }
        content.Height = height;
        // Columns count from the centre and can be negative, so the furthest one sets the width on
        // both sides: at 1 or -1 it is 300 * 3 = 900. An empty chart counts as one column.
        content.Width = MathF.Max(minWidth,
            _columnWidth * (chapters.Select(node => MathF.Abs(node.Chapter.ColumnPosition)).DefaultIfEmpty().Max() * 2 + 1));
    }

    async Task CloseAsync()
    {
        // The scene is only removed after the clip, or the hiding would not be seen.
        await _animation.PlayAsTask("Hide", Node.Life);
        SceneNavigator.RemoveSceneIfLoaded(SceneNames.OutGameIdleStoryChart);
    }
}
