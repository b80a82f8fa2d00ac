namespace Shared.Solids;

/// <summary>Smooths the edges of all meshes below its node, as long as it exists. The original meshes aren't changed.</summary>
public sealed class SmoothNormals : Component
{
    (MeshFilter Filter, SolidMesh Original)[] _bodies = [];

    /// <summary>Degrees; sharper edges stay hard.</summary>
    public float Angle
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Smooth();
        }
    }

    protected override void OnCreate()
    {
        _bodies = [.. Node.All<MeshFilter>().Select(filter => (filter, filter.Mesh))];
        foreach (var (filter, original) in _bodies) filter.Mesh = original.Copy();
        Smooth();
    }

    protected override void OnDestroy()
    {
        foreach (var (filter, original) in _bodies) filter.Mesh = original;
    }

    void Smooth()
    {
        foreach (var (filter, _) in _bodies) NormalSolver.RecalculateNormals(filter.Mesh, Angle);
    }
}
