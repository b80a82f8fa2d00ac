#if DEBUG
using System.Numerics;

namespace Ostra.Stores;

/// <summary>The road from one spot to the next, while a developer draws it.</summary>
public sealed class PointPosition : Component
{
    readonly List<Vector3> _points = [];

    public IReadOnlyList<Vector3> PointPosList => _points;

    public void AddPoint(Vector3 point) => _points.Add(point);
    public void ClearList() => _points.Clear();
}
#endif
