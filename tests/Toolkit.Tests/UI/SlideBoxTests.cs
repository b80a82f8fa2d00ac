using Shared.UI;

namespace Shared.Tests.UI;

public sealed class SlideBoxTests : ToolkitTest
{
    sealed record Page(int Id) : ISlideBoxContent;

    sealed class Pages(int count) : SlideBoxModel<Page>
    {
        public bool Runs;
        public int Count = count;
        protected override bool IsAutoSlide => Runs;
        protected override List<Page> CreateItems() => [.. Enumerable.Range(0, Count).Select(i => new Page(i))];
    }

    sealed class PageView : ContentView<Page>;

    [Theory]
    [InlineData(5, 0, 1, "4:-1>-2 0:0>-1 1:1>0 2:2>1 3:2>2")]
    [InlineData(5, 0, 4, "2:-2>-2 3:-2>-1 4:-1>0 0:0>1 1:1>2")]
    [InlineData(5, 4, 0, "3:-1>-2 4:0>-1 0:1>0 1:2>1 2:2>2")]
    [InlineData(6, 2, 2, "0:-2>-2 1:-2>-1 2:-1>0 3:0>1 4:1>2")]
    [InlineData(1, 0, 0, "0:0>0")]
    [InlineData(5, 0, 7, "")]
    public void The_shorter_way_round_decides_where_the_views_come_from(int items, int from, int to, string moves)
    {
        var model = new Pages(items);
        model.ShowItems();
        model.SetCurrentIndex(from);
        var sent = new List<string>();
        model.OnSlide.Subscribe(move => sent.Add(FormattableString.Invariant($"{move.ViewIndex}:{move.From}>{move.To}")));
        model.MoveTo(to, immediate: false);
        Assert.Equal(moves, string.Join(' ', sent));
    }

    [Fact]
    public void The_indicator_is_on_the_only_item_that_is_left()
    {
        var model = new Pages(5);
        model.ShowItems();
        model.MoveTo(3, immediate: true);
        model.Count = 1;
        model.RefreshItems();
        model.MoveTo(0, immediate: true);
        Assert.Equal((0, 0), (model.CurrentIndex.CurrentValue, model.IndicatorIndex.CurrentValue));
    }

    [Fact]
    public void Two_items_are_shown_in_turn_and_the_dots_follow()
    {
        var model = new Pages(2) { Runs = true };
        model.ShowItems();
        Assert.Equal(6, model.DisplayItems.Count);
        model.StartAutoSlide();
        var dots = new List<int>();
        model.IndicatorIndex.Skip(1).Subscribe(dots.Add);
        Loop.RunFor(16);
        Assert.Equal([1, 0, 1], dots);
        model.StopAutoSlide();
        Loop.RunFor(16);
        Assert.Equal(3, dots.Count);
    }
    [Fact]
    public void Repeated_taps_that_close_a_cover_do_not_open_the_page_below_it()
    {
        var canvas = Node.Create("canvas").Add<Canvas>();
        canvas.Camera = Node.Create("camera").Add<Camera>();
        var followed = 0;
        var page = Button("page");
        var postcard = Button("postcard");
        page.Node.Add<PageView>().SetData(new(1), () => followed++);
        postcard.Clicked.Subscribe(_ => postcard.Node.Active = false);
        Loop.RunFor(2);
        for (var tap = 0; tap < 3; tap++) TapAfter(.3f);
        Assert.Equal((false, 0), (postcard.Node.Active, followed));
        TapAfter(.8f);
        Assert.Equal(1, followed);

        Button Button(string name) => Node.Create(name, canvas.Node).Add<Button>();

        void TapAfter(float pause)
        {
            Loop.RunFor(pause);
            Input.PressAt(0, page.Box.MiddleOnScreen);
            Loop.Step(1 / 60f);
            Input.ReleaseAt(0, page.Box.MiddleOnScreen);
            Loop.Step(1 / 60f);
        }
    }
}
