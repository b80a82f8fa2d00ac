using System.Numerics;
using Shared.Solids;

namespace Shared.Tests.Solids;

public sealed class NormalSolverTests : ToolkitTest
{
    /// <summary>Two squares that meet in a right angle, like a roof: one looks up, the other to the right.</summary>
    static SolidMesh Roof() => new()
    {
        Vertices = [new(0, 0, 0), new(0, 0, 1), new(1, 0, 1), new(1, 0, 0), new(1, -1, 1), new(1, -1, 0)],
        Uv = [new(0, 0), new(0, 1), new(1, 1), new(1, 0), new(2, 1), new(2, 0)],
        Normals = [.. Enumerable.Repeat(Vector3.UnitY, 6)],
        Triangles = [[0, 1, 2, 0, 2, 3], [3, 2, 4, 3, 4, 5]],
    };

    [Fact]
    public void Edges_that_bend_more_than_the_angle_stay_hard()
    {
        var mesh = Roof();
        NormalSolver.RecalculateNormals(mesh, 60);
        Assert.Equal(12, mesh.Vertices.Length);
        Assert.Equal([0, 1, 2, 3, 4, 5], mesh.Triangles[0]);
        Assert.All(mesh.Normals[..6], normal => Assert.Equal(Vector3.UnitY, normal));
        Assert.All(mesh.Normals[6..], normal => Assert.Equal(Vector3.UnitX, normal));
        Assert.All(mesh.Tangents[..6], tangent => Assert.Equal(Vector3.UnitX, tangent.AsVector3()));

        NormalSolver.RecalculateNormals(mesh, 100);
        // The ridge looks up and to the right, the eaves as before.
        Assert.Equal(Vector3.UnitY, mesh.Normals[0]);
        Assert.All([mesh.Normals[2], mesh.Normals[5], mesh.Normals[6]], normal => Assert.True(normal is { X: > .3f, Y: > .3f, Z: 0 }));
    }

    [Fact]
    public void Removing_SmoothNormals_restores_the_original_mesh()
    {
        var filter = Node.Create("roof").Add<MeshFilter>();
        var roof = filter.Mesh = Roof();
        var smooth = filter.Node.Add<SmoothNormals>();
        Assert.Equal(Vector3.UnitX, filter.Mesh.Normals[^1]);
        smooth.Angle = 180;
        Assert.True(filter.Mesh.Normals[2].X > 0);
        smooth.Remove();
        Assert.Same(roof, filter.Mesh);
        Assert.Equal(6, roof.Vertices.Length);
    }
}
