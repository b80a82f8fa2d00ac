namespace Ostra.Tests;

public sealed partial class AllScreensTests
{
    /// <summary>Checks that cells, which lists reuse, keep nothing of the rows that they showed before.</summary>
    void CheckRows()
    {
        // The login bonus stamps a cell while it is open, and its rows never scroll.
        if (Popup is SharedOutGame.LoginBonus.LoginBonusPopup) return;
        foreach (var list in Front.SelectMany(root => root.All<RecyclingList>()).ToArray())
        {
            if (!list.Node.IsActive) continue;
            var at = list.Position;
            var before = RowsOf(list);
            Loop.RunFor(.2f);
            var later = RowsOf(list);
            list.Reload(list.ScrollSize > 0 ? at / list.ScrollSize : 0);
            Loop.RunFor(.1f);
            var changed = Changes();
            // Alternating icons repeat within four seconds: only a difference that remains is left over from another row.
            for (var part = 0; part < 20 && changed.Length > 0; part++)
            {
                Loop.RunFor(.2f);
                changed = [.. changed.Intersect(Changes())];
            }
            if (changed.Length > 0)
                _faults.Add($"{Screen}: {list.Node.Parent?.Name} shows parts of another row: {string.Join(" | ", changed.Take(4))}");

            string[] Changes() =>
            [
                .. from row in RowsOf(list)
                   where before.ContainsKey(row.Key) && later.ContainsKey(row.Key)
                   let first = before[row.Key]
                   let second = later[row.Key]
                   // Ignore what changes without a tap.
                   from change in first.Intersect(second).Except(row.Value).Concat(row.Value.Except(first).Except(second))
                   select $"row {row.Key} {change}",
            ];
        }
    }

    static Dictionary<int, HashSet<string>> RowsOf(RecyclingList list) =>
        list.VisibleCells.ToDictionary(cell => cell.Index, cell => Describe(cell.Node, "").ToHashSet());

    static IEnumerable<string> Describe(Node node, string path) =>
        node.Components.Select(component => component switch
        {
            Text { Enabled: true } text => $"{path} \"{text.Value}\" {text.Color}",
            Image { Enabled: true } image => $"{path} {image.Sprite?.Path} {image.Color} {image.Fill:F2}",
            Toggle toggle => $"{path} on {toggle.On} {toggle.Interactable}",
            Button button => $"{path} button {button.Interactable} {button.Enabled}",
            CanvasGroup group => $"{path} group {group.Alpha:F2} {group.Enabled}",
            _ => "",
        }).Concat(node.Children.Index().Where(child => child.Item.Active).SelectMany(child => Describe(child.Item, $"{path}/{child.Item.Name}{child.Index}")));
}
