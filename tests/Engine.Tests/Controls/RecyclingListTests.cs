/*
 * Checks that a recycling list shows the rows that fit and reuses its cells for the others. Rows
 * supplies the count, the sizes and the cells, which it rents from the list, and the tests compare
 * the indices in VisibleCells after the list is resized, scrolled or reloaded.
 */
namespace Engine.Tests;

public sealed class RecyclingListTests : ControlTest
{
    sealed class Parcel : Cell;

    sealed class Rows(int count, Template template) : IListSource
    {
        public int Count => count;
        /// <summary>
        /// Sizes differ so that a list which assumes equal rows would show the wrong indices: 60,
        /// 100, 100, 60 and so on.
        /// </summary>
        public float SizeOf(int index) => index % 3 == 0 ? 60 : 100;
        public Cell CellFor(RecyclingList list, int index, int cellIndex) => list.RentCell(template);
    }

    [Fact]
    public void A_list_that_grows_before_its_first_frame_shows_all_rows_that_fit()
    {
        var list = Make<RecyclingList>("list", 0, 0, 640, 100);
        File("Prefab/Parcel", "<Parcel size=\"600 100\"/>");
        list.Source = new Rows(4, Assets.Load<Template>("Prefab/Parcel")!);
        list.Reload(1);
        // The four rows need 60 + 100 + 100 + 60 = 320, so they fit only after this change from
        // 100 to 600.
        list.Box.Height = 600;
        Loop.RunFor(1);
        Assert.Equal([0, 1, 2, 3], list.VisibleCells.Select(c => c.Index));
    }

    [Fact]
    public void A_long_list_keeps_only_the_cells_in_view_and_uses_them_again()
    {
        var list = Make<RecyclingList>("list", 0, 0, 640, 500);
        File("Prefab/Parcel", "<Parcel size=\"600 100\"/>");
        var rows = new Rows(1000, Assets.Load<Template>("Prefab/Parcel")!);
        list.Source = rows;
        list.Spacing = 10;
        list.Reload();
        // With spacing, row 5 spans 470 to 570 and row 6 starts at 580, beyond the height of 500.
        // No frame is run in this test, so cells must be up to date as soon as Reload or Position
        // has been used.
        Assert.Equal([0, 1, 2, 3, 4, 5], list.VisibleCells.Select(c => c.Index));
        var cells = new HashSet<Cell>(list.VisibleCells);
        for (var place = 0f; place < 20_000; place += 130)
        {
            list.Position = place;
            cells.UnionWith(list.VisibleCells);
        }
        // The set holds each distinct cell met on the way, so a list that made new cells while
        // scrolling would exceed 8.
        Assert.InRange(cells.Count, 6, 8);
        list.JumpTo(500);
        Assert.Contains(list.VisibleCells, c => c.Index == 500);
        list.Reload(at: 1);
        Assert.Equal(999, list.VisibleCells[^1].Index);
        Assert.Equal(list.ScrollSize, list.Position, .01f);
    }
}
