namespace Ostra.Stores;

/// <summary>One of those who do something together.</summary>
/// <param name="Cells">Where it has to be, seen from the owner's anchor.</param>
/// <param name="Name">Its layout id.</param>
public sealed record SetActionCells(IReadOnlyList<CellIndex> Cells, string Name);

/// <summary>Couriers do something together once everybody stands in the right place, whoever comes last.</summary>
/// <param name="owner">Brings the rule; the others' places are seen from there.</param>
/// <param name="members">The owner first.</param>
/// <param name="anchor">Where the scene is shown.</param>
public sealed class SetActionTrigger(ILayoutElement owner, string name, Node? anchor, IReadOnlyList<SetActionCells> members) : IActionTrigger
{
    readonly List<ILayoutElement> _participants = new(members.Count);

    public string Name { get; } = name;
    public ILayoutElement Owner { get; } = owner;
    public Node? Anchor { get; } = anchor;
    public IReadOnlyList<string> Keys { get; } = [.. members.Select(member => member.Name)];
    string IActionTrigger.TriggerId => Name;

    /// <summary>Those who were in their places when the rule was last asked, in the order of the members.</summary>
    public IReadOnlyList<ILayoutElement> Participants => _participants;

    public bool Accepts(ILayoutElement element)
    {
        _participants.Clear();
        if (element.OnGroupId != Owner.OnGroupId || HideoutServices.Store.FindCellGroup(Owner.OnGroupId) is not { } group) return false;
        foreach (var member in members)
        {
            var cells = Owner.At(member.Cells);
            if (!group.IsOccupiedBy(cells, member.Name)) return false;
            if (group.GetCell(cells.Length > 0 ? cells[0] : Owner.AnchorIndex)?.Occupant is { } participant) _participants.Add(participant);
        }
        return true;
    }

    /// <summary>Others who are in their places already.</summary>
    public IEnumerable<CellSelection> GetPlacesOfOthers(string layoutId) =>
        from member in members
        where member.Name != layoutId
        let cells = Owner.At(member.Cells)
        where HideoutServices.Store.FindCellGroup(Owner.OnGroupId)?.IsOccupiedBy(cells, member.Name) ?? false
        select new CellSelection(cells, Owner.OnGroupId);

    /// <summary>All cells of the scene and the far corners of the area that they span, seen from the owner.</summary>
    public CellIndex[] GetAreaCells()
    {
        CellIndex[] cells = [.. members.SelectMany(member => member.Cells)];
        CellIndex[] all = [default, .. cells];
        return [.. cells.Append((all.Min(cell => cell.X), all.Min(cell => cell.Y)))
            .Append((all.Max(cell => cell.X), all.Max(cell => cell.Y))).Distinct()];
    }

    /// <summary>Where the element has to be; none when it doesn't take part.</summary>
    public CellSelection? GetMemberCells(string layoutId) =>
        members.FirstOrDefault(member => member.Name == layoutId) is { } member ? new(Owner.At(member.Cells), Owner.OnGroupId) : null;
}
