namespace Ostra.Tests;

public sealed partial class KeysTests
{
    /// <summary>A row looks the same whichever cell shows it: cells are used again, and must keep nothing of the rows before.</summary>
    void CheckRows()
    {
        // A stamp lands on a cell, and a week always fits.
        if (Popup is SharedOutGame.LoginBonus.LoginBonusPopup) return;
        foreach (var list in Front.SelectMany(root => root.All<RecyclingList>()).ToArray())
        {
            if (!list.Node.IsActive) continue;
            var (at, before) = (list.Position, RowsOf(list));
            Loop.RunFor(.2f);
            var later = RowsOf(list);
            list.Reload(list.ScrollSize > 0 ? at / list.ScrollSize : 0);
            Loop.RunFor(.1f);
            foreach (var (index, look) in RowsOf(list))
            {
                if (!before.TryGetValue(index, out var first) || !later.TryGetValue(index, out var second)) continue;
                // What moves by itself says nothing.
                string[] changed = [.. first.Intersect(second).Except(look).Concat(look.Except(first).Except(second)).Take(4)];
                if (changed.Length > 0)
                    _faults.Add($"{Screen}: row {index} of {list.Node.Parent?.Name} has something of the one before: {string.Join(" | ", changed)}");
            }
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
            Button button => $"{path} key {button.Interactable} {button.Enabled}",
            CanvasGroup group => $"{path} group {group.Alpha:F2} {group.Enabled}",
            _ => "",
        }).Concat(node.Children.Index().Where(child => child.Item.Active).SelectMany(child => Describe(child.Item, $"{path}/{child.Item.Name}{child.Index}")));
}
