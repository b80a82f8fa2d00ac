namespace Ostra.Stores;

/// <summary>The place of one participant in a group action.</summary>
/// <param name="Cells">The cells that the participant must occupy, relative to the owner's anchor.</param>
/// <param name="Name">The participant's layout id.</param>
public sealed record SetActionCells(IReadOnlyList<CellIndex> Cells, string Name);

/// <summary>A group action. It starts once all participants stand in their places, in whatever order they came.</summary>
/// <param name="owner">The courier who has this action. All places are relative to the owner's.</param>
/// <param name="members">All participants, starting with the owner.</param>
/// <param name="anchor">The node at which the action is shown.</param>
public sealed class SetActionTrigger(ILayoutElement owner, string name, Node? anchor, IReadOnlyList<SetActionCells> members) : IActionTrigger
{
    readonly List<ILayoutElement> _participants = new(members.Count);

    public string Name { get; } = name;
    public ILayoutElement Owner { get; } = owner;
    public Node? Anchor { get; } = anchor;
    public IReadOnlyList<string> Keys { get; } = [.. members.Select(member => member.Name)];
    string IActionTrigger.TriggerId => Name;

    /// <summary>The elements that were in their places when Accepts last ran, in the order of the members.</summary>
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

    /// <summary>Returns the places of the other participants who are already there.</summary>
    public IEnumerable<CellSelection> GetPlacesOfOthers(string layoutId) =>
        from member in members
        where member.Name != layoutId
        let cells = Owner.At(member.Cells)
        where HideoutServices.Store.FindCellGroup(Owner.OnGroupId)?.IsOccupiedBy(cells, member.Name) ?? false
        select new CellSelection(cells, Owner.OnGroupId);

    /// <summary>Returns all cells of the group action and two opposite corners of the area that they span, relative to the owner.</summary>
    public CellIndex[] GetAreaCells()
    {
        CellIndex[] cells = [.. members.SelectMany(member => member.Cells)];
        CellIndex[] all = [default, .. cells];
        CellIndex first = (all.Min(cell => cell.X), all.Min(cell => cell.Y));
        CellIndex last = (all.Max(cell => cell.X), all.Max(cell => cell.Y));
        return [.. cells.Append(first).Append(last).Distinct()];
    }

    /// <summary>Returns the cells that the element must occupy, or null if it doesn't take part.</summary>
    public CellSelection? GetMemberCells(string layoutId) =>
        members.FirstOrDefault(member => member.Name == layoutId) is { } member ? new(Owner.At(member.Cells), Owner.OnGroupId) : null;
}
