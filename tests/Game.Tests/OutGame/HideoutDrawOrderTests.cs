using Ostra.OutGame.Hideout;
using Ostra.Stores;

namespace Ostra.Tests.OutGame;

public sealed class HideoutDrawOrderTests : ContentTest
{
    sealed record Thing(CellIndex AnchorIndex, CellIndex Size, string OnGroupId = "0") : ILayoutElement
    {
        public string LayoutId => "";
        public IReadOnlyList<CellIndex> NeedCellIndexes => [];
    }

    [Theory]
    [InlineData(5, 5, 1, 1, 6, 5, false)]
    [InlineData(5, 5, 1, 1, 5, 6, true)]
    [InlineData(5, 5, 4, 2, 6, 4, false)]
    [InlineData(5, 5, 4, 2, 6, 7, true)]
    [InlineData(5, 5, 4, 3, 4, 6, true)]
    public void Elements_that_are_nearer_or_further_right_are_drawn_in_front(int x, int y, int columns, int rows, int otherX, int otherY, bool isInFront)
    {
        var sorter = new LayoutRenderSorter();
        LayoutElementRender Add(Thing thing)
        {
            var render = new LayoutElementRender(thing, Node.Create("thing").Add<SortGroup>(), thing.Size);
            sorter.Add(render);
            return render;
        }
        var one = Add(new((x, y), (columns, rows)));
        var other = Add(new((otherX, otherY), (1, 1)));
        var seated = Add(new((0, 0), (2, 2), "seat"));
        sorter.Sort();
        Assert.Equal((isInFront ? 1 : 0, isInFront ? 0 : 1, 0), (one.ViewOrder, other.ViewOrder, seated.ViewOrder));

        // A selected element is always in front.
        other.IsSelect = true;
        sorter.Sort();
        Assert.True(other.ViewOrder > one.ViewOrder);
    }
}
