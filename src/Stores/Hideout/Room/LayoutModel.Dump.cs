#if DEBUG
using System.Globalization;
using System.Text;

namespace Ostra.Stores;

/// <summary>This part: debugging output.</summary>
public sealed partial class LayoutModel
{
    /// <summary>Logs the grid with the element on each cell, the back row first, and then each element's own position.</summary>
    public static void DumpCellGroup(CellGroup group)
    {
        var text = new StringBuilder("\n");
        List<ILayoutElement> met = [];
        foreach (var row in group.Cells.GroupBy(cell => cell.Index.Y).OrderByDescending(row => row.Key))
        {
            foreach (var cell in row)
            {
                var element = cell.Occupant ?? cell.Rug;
                text.Append($" {element?.LayoutId ?? "0_0"} ");
                if (element is not null) met.Add(element);
            }
            text.Append('\n');
        }
        text.Append($"\nlayouts : {met.Count} \n");
        foreach (var element in met.Where(element => element.OnGroupId == group.Id))
        {
            var at = (element as Component)?.Place.Position ?? default;
            text.Append(CultureInfo.InvariantCulture,
                $"LayoutId : {element.LayoutId}, AnchorIndex : ({element.AnchorIndex.X}, {element.AnchorIndex.Y}), "
                + $"OnGroupId : {element.OnGroupId} , position : ({at.X:F5}, {at.Y:F5}, {at.Z:F5}) \n");
        }
        Log.Info(text.ToString());
    }
}
#endif
