namespace Ostra.UI;

/// <summary>Finds the parts of a scrolling area that are fully visible.</summary>
public sealed class MaskedContentCounter : Component
{
    /// <summary>Edges that touch count as inside, however they were rounded.</summary>
    const float Tolerance = 1e-4f;

    ClipBox? _mask;
    List<Box> _targets = [];

    /// <summary>Null keeps the previous value.</summary>
    public void Setup(ClipBox? mask, List<Box>? targets)
    {
        if (mask is not null) _mask = mask;
        if (targets is not null) _targets = targets;
    }

    /// <summary>Returns the targets that lie inside the mask with all their corners.</summary>
    public List<Box> GetMaskedCount()
    {
        if (_mask is null) return [];
        var mask = _mask.Box.Corners();
        var low = mask[0] - new Vector3(Tolerance);
        var high = mask[2] + new Vector3(Tolerance);
        return _targets.FindAll(target => Array.TrueForAll(target.Corners(), IsInside));

        bool IsInside(Vector3 corner) => corner.X >= low.X && corner.Y >= low.Y && corner.X <= high.X && corner.Y <= high.Y;
    }
}
