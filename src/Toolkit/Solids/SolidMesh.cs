namespace Shared.Solids;

/// <summary>A mesh of triangles. Every list but the last has an entry for each vertex, or is empty.</summary>
public sealed class SolidMesh
{
    public string Name { get; set; } = "";
    public Vector3[] Vertices { get; set; } = [];

    /// <summary>Texture coordinates, here and in <see cref="Uv2"/> for a second texture.</summary>
    public Vector2[] Uv { get; set; } = [];
    public Vector2[] Uv2 { get; set; } = [];
    public Vector3[] Normals { get; set; } = [];

    /// <summary>The direction of the texture's first axis. The sign of W says on which side the second axis lies.</summary>
    public Vector4[] Tangents { get; set; } = [];
    public Color[] Colors { get; set; } = [];

    /// <summary>For each part of the mesh, the vertex indexes of its triangles, three by three.</summary>
    public int[][] Triangles { get; set; } = [];

    public SolidMesh Copy() => new()
    {
        Name = Name, Vertices = [.. Vertices], Uv = [.. Uv], Uv2 = [.. Uv2], Normals = [.. Normals], Tangents = [.. Tangents],
        Colors = [.. Colors], Triangles = [.. Triangles.Select(part => part.ToArray())],
    };

    /// <summary>Gives each triangle its own vertices, in the order of the triangles.</summary>
    public void Unweld()
    {
        int[] corners = [.. Triangles.SelectMany(part => part)];
        Vertices = Of(Vertices);
        Uv = Of(Uv);
        Uv2 = Of(Uv2);
        Normals = Of(Normals);
        Tangents = Of(Tangents);
        Colors = Of(Colors);
        var next = 0;
        foreach (var part in Triangles)
            for (var i = 0; i < part.Length; i++) part[i] = next++;

        T[] Of<T>(T[] list) => list.Length == 0 ? list : Array.ConvertAll(corners, corner => list[corner]);
    }
}

/// <summary>Holds the mesh of a node.</summary>
public sealed class MeshFilter : Component
{
    public SolidMesh Mesh { get; set; } = new();
}
