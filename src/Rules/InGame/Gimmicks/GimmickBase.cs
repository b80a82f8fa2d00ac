using System.Text.Json.Serialization;

namespace Ostra.InGame.GimmickModel;

/// <summary>Base class of gimmicks: has a cell, and ignores everything that happens on the board.</summary>
public abstract class GimmickBase(int x, int y) : IGimmickModel
{
    [JsonPropertyName("_x")] public int X { get; } = x;
    [JsonPropertyName("_y")] public int Y { get; } = y;
    [JsonIgnore] public abstract GimmickType Type { get; }
    [JsonIgnore] public abstract string ResourcePath { get; }
    [JsonIgnore] public virtual bool IsDeletedView => false;

    public virtual void ResetPass() { }
    public virtual bool TryDelete(IPieceModel? piece, bool force) => false;
    public virtual void OnPieceDeleted(IPieceModel piece) { }
    public virtual void SyncViewStrength() { }
    public virtual void SetStrength(int strength) { }

    protected bool IsAt(BoardCell cell) => cell.X == X && cell.Y == Y;

    /// <summary>
    /// Whether the gimmick lies between the two cells, whatever their order. One of them must be the gimmick's
    /// own cell, the other the cell below it if <paramref name="isDown"/> is true, else the cell to its right.
    /// </summary>
    protected bool Separates(bool isDown, int x1, int y1, int x2, int y2)
    {
        var own = (X, Y);
        var other = isDown ? (X, Y + 1) : (X + 1, Y);
        return ((x1, y1) == own && (x2, y2) == other) || ((x2, y2) == own && (x1, y1) == other);
    }
}
