namespace Shared.Solids;

/// <summary>A body of triangles. Every list but the last has an entry for each vertex, or none at all.</summary>
public sealed class SolidMesh
{
    public string Name { get; set; } = "";
    public Vector3[] Vertices { get; set; } = [];

    /// <summary>Places in the texture, and in a second one.</summary>
    public Vector2[] Uv { get; set; } = [];
    public Vector2[] Uv2 { get; set; } = [];
    public Vector3[] Normals { get; set; } = [];

    /// <summary>The way along the texture. W tells on which side of it the way across lies.</summary>
    public Vector4[] Tangents { get; set; } = [];
    public Color[] Colors { get; set; } = [];

    /// <summary>For each part of the body the corners of its triangles, three by three.</summary>
    public int[][] Triangles { get; set; } = [];

    public SolidMesh Copy() => new()
    {
        Name = Name, Vertices = [.. Vertices], Uv = [.. Uv], Uv2 = [.. Uv2], Normals = [.. Normals], Tangents = [.. Tangents],
        Colors = [.. Colors], Triangles = [.. Triangles.Select(part => part.ToArray())],
    };

    /// <summary>Gives every triangle corners of its own, one after the other.</summary>
    public void Unweld()
    {
        int[] corners = [.. Triangles.SelectMany(part => part)];
        (Vertices, Uv, Uv2) = (Of(Vertices), Of(Uv), Of(Uv2));
        (Normals, Tangents, Colors) = (Of(Normals), Of(Tangents), Of(Colors));
        var next = 0;
        foreach (var part in Triangles)
            for (var i = 0; i < part.Length; i++) part[i] = next++;

        T[] Of<T>(T[] list) => list.Length == 0 ? list : Array.ConvertAll(corners, corner => list[corner]);
    }
}

/// <summary>Carries a body into the tree.</summary>
public sealed class MeshFilter : Component
{
    public SolidMesh Mesh { get; set; } = new();
}
