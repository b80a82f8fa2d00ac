namespace Ostra.InGame.View;

/// <summary>Shows how a skill sweeps over the cells that it reaches, outwards from the piece. Each cell has a picture of its own.</summary>
public sealed class SkillWave : Component
{
    /// <summary>The shape of the skill. If None, the effect only covers its own cell, because one is created for each cell.</summary>
    SkillShape _shape;
    /// <summary>The picture for one cell. It is inactive in the template, and copied for each cell.</summary>
    Node _cell = null!;
    float _secondsForCell = .05f;

    /// <summary>Where the wave starts. Null if the effect is there itself.</summary>
    public Vector3? Source { get; set; }

    /// <summary>The "Show" clip calls it.</summary>
    public void Sweep()
    {
        var center = CellAt(Place.LocalPosition);
        var source = CellAt(Source ?? Place.LocalPosition);
        var cells = _shape == SkillShape.AllDeletePiece ? AllCells() : SkillRangeCalculator.CalculateRange(center, _shape, null);
        foreach (var cell in cells.Count == 0 ? [center] : cells.Distinct())
        {
            var copy = _cell.Copy(Node);
            copy.Place.LocalPosition = BoardSpace.At(cell) - BoardSpace.At(center);
            var x = cell.X - source.X;
            var y = cell.Y - source.Y;
            Later.Call(MathF.Sqrt(x * x + y * y) * _secondsForCell, () => copy.Active = true, copy);
        }
    }

    static BoardCell CellAt(Vector3 place) => new((int)MathF.Round((place.X - BoardConstants.Origin.X) / BoardSpace.Cell),
        (int)MathF.Round((BoardConstants.Origin.Y - place.Y) / BoardSpace.Cell));

    static List<BoardCell> AllCells() =>
        [.. from y in Enumerable.Range(0, BoardConstants.Rows) from x in Enumerable.Range(0, BoardConstants.Columns) select new BoardCell(x, y)];
}
