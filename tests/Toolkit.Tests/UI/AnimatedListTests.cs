using Shared.UI;

namespace Shared.Tests.UI;

/// <summary>A list of rows that are 100 high, in a window of 350.</summary>
public sealed class AnimatedListTests : ToolkitTest
{
    static readonly TextAssetSource Content = new()
    {
        ["Prefab/Line"] = """
            <LineView>
              <Clip name="Show" alpha="0 0, .1 1"/><Clip name="Hide" alpha="0 1, .1 0"/>
              <Button field="_input _longTapTrigger" add="LongTapTrigger" size="fill"/>
            </LineView>
            """,
        ["Prefab/Lines"] = """
            <LineList _cellViewPrefab="Prefab/Line" size="300 350">
              <RecyclingList field="_scroller" bar="bar" barLane="20"><Node name="content" size="fill 10"/><Slider name="bar" size="10 fill"/></RecyclingList>
            </LineList>
            """,
        ["Prefab/Word"] = """<WordView><Clip name="Show" alpha="0 0, .1 1"/><Clip name="Hide" alpha="0 1, .1 0"/></WordView>""",
        ["Prefab/Words"] = """
            <WordList _cellViewPrefab="Prefab/Word" size="300 350">
              <RecyclingList field="_scroller"><Node name="content" size="fill 10"/></RecyclingList>
            </WordList>
            """,
    };

    public sealed class LineView : SelectableScrollListView.AnimationCellView<int, LineView>
    {
        public bool TakesTaps => _input.Enabled;
        public float Alpha => Get<CanvasGroup>()!.Alpha;
    }

    public sealed class LineList : SelectableScrollListView.AnimationController<int, LineView>
    {
        public IEnumerable<LineView> Lines => _scroller.VisibleCells.Cast<LineView>();
        public bool CanBeDragged => _scroller.Scroll.Enabled;
        protected override int FewestToScroll => 3;

        public void JumpTo(int index) => _scroller.JumpTo(index);
        public void Turn() => Sort(Comparer<int>.Create((a, b) => b - a));
    }

    public sealed class WordView : ScrollableListView.AnimationCellView<int>
    {
        public bool IsShown => Get<CanvasGroup>()!.Alpha > 0;
    }

    public sealed class WordList : ScrollableListView.AnimationController<int, WordView>
    {
        public IEnumerable<int> Shown => _scroller.VisibleCells.Cast<WordView>().Where(word => word.IsShown).Select(word => word.Index);
    }

    readonly LineList _list;
    readonly Canvas _canvas;

    public AnimatedListTests()
    {
        Assets.Reset();
        Assets.AddSource(Content);
        ComponentRegistry.Register(typeof(AnimatedListTests).Assembly, typeof(BasePopup).Assembly);
        var canvas = _canvas = Node.Create("canvas").Add<Canvas>();
        canvas.Camera = Node.Create("camera").Add<Camera>();
        _list = Assets.Load<Template>("Prefab/Lines")!.Create<LineList>(canvas.Node);
    }

    public override void Dispose()
    {
        base.Dispose();
        Assets.Reset();
    }

    int Shown => _list.Lines.Count(line => line.Alpha > 0);

    [Fact]
    public void New_rows_appear_one_after_another_and_then_take_taps()
    {
        _list.Open(Enumerable.Range(0, 4));
        List<int> shown = [];
        for (var i = 0; i < 4; i++)
        {
            shown.Add(Shown);
            Assert.False(_list.CanBeDragged);
            Assert.DoesNotContain(_list.Lines, line => line.TakesTaps);
            Loop.RunFor(.11f);
        }
        Assert.Equal([0, 1, 2, 3], shown);
        Loop.RunFor(.5f);
        Assert.True(_list.CanBeDragged && _list.Lines.All(line => line is { TakesTaps: true, Alpha: 1 }));

        _list.Open([1, 2]);
        Loop.RunFor(1);
        Assert.False(_list.CanBeDragged);
    }

    [Fact]
    public void Rows_appear_one_by_one_and_only_once_even_if_the_list_changes_meanwhile()
    {
        Action[] meanwhile =
        [
            () => _list.JumpTo(40),
            _list.Turn,
            () => (_list.Node.Active, _list.Node.Active) = (false, true),
            () =>
            {
                Loop.RunFor(.13f);
                _list.Node.Active = false;
                Loop.RunFor(.3f);
                _list.Node.Active = true;
            },
        ];
        foreach (var change in meanwhile)
        {
            _list.Open(Enumerable.Range(0, 50));
            change();
            var seen = new Dictionary<int, float>();
            for (var frame = 0; frame < 60; frame++)
            {
                Loop.Step(1 / 60f);
                foreach (var line in _list.Lines)
                {
                    Assert.True(line.Alpha >= seen.GetValueOrDefault(line.Index), $"row {line.Index} disappears again");
                    var isNext = line.Index == _list.Lines.First().Index || seen.GetValueOrDefault(line.Index - 1) > 0;
                    Assert.True(line.Alpha == 0 || isNext, $"row {line.Index} appears too early");
                    seen[line.Index] = line.Alpha;
                }
            }
            Assert.All(_list.Lines, line => Assert.True(line is { Alpha: 1, TakesTaps: true }));
        }
    }

    [Fact]
    public void A_long_tap_selects_a_row_unless_long_taps_have_a_subscriber()
    {
        List<string> told = [];
        void Tap()
        {
            Input.PressAt(0, _list.Lines.First().Box.MiddleOnScreen);
            Loop.RunFor(.7f);
            Input.ReleaseAt(0, _list.Lines.First().Box.MiddleOnScreen);
            Loop.RunFor(.1f);
        }
        _list.Open([1], isNew: false);
        _list.OnSelect.Subscribe(_ => told.Add("tap"));
        Loop.RunFor(.1f);
        Tap();
        _list.OnSelectByLongTap.Subscribe(_ => told.Add("long tap"));
        Tap();
        Assert.Equal(["tap", "long tap"], told);
    }

    [Fact]
    public void Repeated_taps_do_not_select_a_row_that_has_just_appeared()
    {
        var chosen = 0;
        _list.OnSelect.Subscribe(_ => chosen++);
        _list.Open([1], isNew: false);
        _list.Node.Active = false;
        TapAfter(0);
        _list.Node.Active = true;
        TapAfter(.4f);
        Assert.Equal(0, chosen);
        TapAfter(.8f);
        Assert.Equal(1, chosen);

        void TapAfter(float pause)
        {
            Loop.RunFor(pause);
            Input.PressAt(0, _list.Lines.First().Box.MiddleOnScreen);
            Loop.Step(1 / 60f);
            Input.ReleaseAt(0, _list.Lines.First().Box.MiddleOnScreen);
            Loop.Step(1 / 60f);
        }
    }

    [Fact]
    public void The_rows_of_a_refilled_list_appear_from_the_top_each_time()
    {
        var list = Assets.Load<Template>("Prefab/Words")!.Create<WordList>(_canvas.Node);
        for (var time = 0; time < 3; time++)
        {
            list.Open(Enumerable.Range(0, 3 + time % 2));
            Loop.RunFor(.15f);
            Assert.Equal([0], list.Shown);
            Loop.RunFor(1);
        }
    }

    [Fact]
    public void Rows_that_are_only_updated_are_shown_at_once_even_while_they_appear()
    {
        _list.Open(Enumerable.Range(0, 4));
        Loop.RunFor(.15f);
        _list.Open(Enumerable.Range(0, 4), isNew: false);
        for (var i = 0; i < 4; i++, Loop.RunFor(.1f)) Assert.True(_list.CanBeDragged && _list.Lines.All(line => line is { TakesTaps: true, Alpha: 1 }));
    }

    [Fact]
    public void Rows_make_room_for_the_scroll_bar_only_if_there_are_more_than_fit()
    {
        float Width(int rows)
        {
            _list.Open(Enumerable.Range(0, rows), isNew: false);
            Loop.RunFor(.1f);
            return _list.Lines.First().Box.Size.X;
        }
        Assert.Equal([300, 280, 300], new[] { 3, 9, 2 }.Select(Width));
    }
}
