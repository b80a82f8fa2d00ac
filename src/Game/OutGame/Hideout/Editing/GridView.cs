using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>Shows the cells of the floor and of seats in edit mode. Their colours tell how they can be used.</summary>
public sealed partial class GridView : Component
{
    const float LineWidth = .06f, PulseSeconds = 1.2f, PulseDepth = .35f;

    Color _free, _taken, _fits, _blocked, _seat, _together, _ready, _special;
    /// <summary>The parent of the cells on seats, drawn in front of the furniture.</summary>
    Node _seats = null!;
    readonly Dictionary<(string Group, CellIndex Cell), Quad> _cells = [];
    Dictionary<CellViewState, Material> _looks = [];
    Mesh _shape = CreateCellMesh();

    protected override void OnCreate() => _looks = new Dictionary<CellViewState, Color>
    {
        [CellViewState.Default] = _free,
        [CellViewState.Layouted] = _taken,
        [CellViewState.CanLayout] = _fits,
        [CellViewState.CanNotLayout] = _blocked,
        [CellViewState.SetAnimationBlock] = _blocked,
        [CellViewState.CanSetAnimation] = _together,
        [CellViewState.SetAnimationReady] = _ready,
        [CellViewState.CanOnFurnitureAnimation] = _seat,
        [CellViewState.CanOnGroundAnimation] = _special,
        [CellViewState.CanAlwaysAnimation] = _special,
    }.ToDictionary(look => look.Key, look => Paint(new() { OutlineWidth = LineWidth }, look.Value));

    static Mesh CreateCellMesh()
    {
        var right = new Vector2(GridCoordinates.Width, 0);
        var up = new Vector2(GridCoordinates.Slant * GridCoordinates.Height, GridCoordinates.Height);
        return new([.. new[] { Vector2.Zero, up, up + right, right }.Select(corner => corner - GridCoordinates.HalfCell)]);
    }

    static Material Paint(Material look, Color color)
    {
        look.Color = color;
        look.Outline = color.WithAlpha(MathF.Min(1, color.Alpha * 2));
        return look;
    }

    /// <summary>Makes the cells pulse where the element in hand can take part in a group action, even if another element is in the way.</summary>
    protected override void OnUpdate()
    {
        var strength = 1 - PulseDepth * (1 - MathF.Cos((float)(Time.Now % PulseSeconds) / PulseSeconds * MathF.Tau));
        Paint(_looks[CellViewState.CanSetAnimation], _together.WithAlpha(_together.Alpha * strength));
        Paint(_looks[CellViewState.SetAnimationBlock], _blocked.WithAlpha(_blocked.Alpha * strength));
    }

    /// <param name="groups">The groups whose cells are shown. All other cells are removed.</param>
    public void Show(CellMarks marks, IEnumerable<CellGroup> groups)
    {
        Node.Active = _seats.Active = true;
        HashSet<string> shown = [];
        foreach (var group in groups)
        {
            shown.Add(group.Id);
            var isFloor = group.Id == LayoutModel.GroundGroupId;
            var origin = IHideoutSceneContext.Current.GroupNodes[group.Id].Place.Position;
            foreach (var cell in group.Cells)
            {
                if (!_cells.TryGetValue((group.Id, cell.Index), out var quad))
                {
                    quad = _cells[(group.Id, cell.Index)] = Node.Create("cell", isFloor ? Node : _seats).Add<Quad>();
                    quad.Mesh = _shape;
                }
                var place = GridCoordinates.CellToWorld(cell.Index, new(origin.X, origin.Y));
                var now = quad.Place.Position;
                if (now.X != place.X || now.Y != place.Y) quad.Place.Position = new(place, 0);
                var mark = marks[group.Id, cell.Index];
                quad.Material = _looks[mark];
                // On an occupied seat, the cell would cover the courier.
                quad.Node.Active = isFloor || mark != CellViewState.Layouted;
            }
        }
        foreach (var gone in _cells.Keys.Where(key => !shown.Contains(key.Group)).ToArray())
        {
            _cells[gone].Node.Destroy();
            _cells.Remove(gone);
        }
    }

    public void Hide() => Node.Active = _seats.Active = false;
}
