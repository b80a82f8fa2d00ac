namespace Shared.Solids;

/// <summary>Calculates the normals and tangents of a mesh.</summary>
public static class NormalSolver
{
    /// <summary>The precision of coordinates, in parts of a unit. Vertices that are equal when rounded to it count as one.</summary>
    const float StepsPerUnit = 100000;
    const float ShortestNormal = .00001f;

    /// <summary>Edges at which the surface bends by more than this angle (in degrees) stay hard, all others become round.</summary>
    public static void RecalculateNormals(SolidMesh mesh, float angle)
    {
        mesh.Unweld();
        RecalculateTangents(mesh);
        var vertices = mesh.Vertices;
        var faces = new Vector3[vertices.Length / 3];
        for (var i = 0; i < faces.Length; i++)
            faces[i] = Normalize(Vector3.Cross(vertices[3 * i + 1] - vertices[3 * i], vertices[3 * i + 2] - vertices[3 * i]));

        var leastCosine = MathF.Cos(float.DegreesToRadians(angle));
        var normals = new Vector3[vertices.Length];
        foreach (var cornersAtPosition in Enumerable.Range(0, vertices.Length).GroupBy(corner => RoundedPosition(vertices[corner])))
            foreach (var corner in cornersAtPosition)
            {
                var face = faces[corner / 3];
                var sum = Vector3.Zero;
                foreach (var other in cornersAtPosition)
                {
                    var otherFace = faces[other / 3];
                    if (other == corner || Vector3.Dot(face, otherFace) >= leastCosine) sum += otherFace;
                }
                normals[corner] = sum.Length() > ShortestNormal ? Vector3.Normalize(sum) : Vector3.Zero;
            }
        mesh.Normals = normals;
    }

    /// <summary>Calculates the tangents from the texture coordinates and the present normals. If either is missing, the mesh gets no tangents.</summary>
    public static void RecalculateTangents(SolidMesh mesh)
    {
        var vertices = mesh.Vertices;
        var uv = mesh.Uv;
        var normals = mesh.Normals;
        if (uv.Length == 0 || normals.Length == 0)
        {
            mesh.Tangents = [];
            return;
        }
        var tangentSums = new Vector3[vertices.Length];
        var bitangentSums = new Vector3[vertices.Length];
        foreach (var corners in mesh.Triangles.SelectMany(part => part.Chunk(3)))
        {
            var a = corners[0];
            var b = corners[1];
            var c = corners[2];
            var first = vertices[b] - vertices[a];
            var second = vertices[c] - vertices[a];
            var s = uv[b] - uv[a];
            var t = uv[c] - uv[a];
            var area = s.X * t.Y - t.X * s.Y;
            if (area == 0) continue;
            foreach (var corner in corners)
            {
                tangentSums[corner] += (first * t.Y - second * s.Y) / area;
                bitangentSums[corner] += (second * s.X - first * t.X) / area;
            }
        }
        mesh.Tangents = [.. vertices.Select((_, i) =>
        {
            var normal = Normalize(normals[i]);
            var tangent = Normalize(tangentSums[i] - normal * Vector3.Dot(normal, tangentSums[i]));
            return new Vector4(tangent, Vector3.Dot(Vector3.Cross(normal, tangent), bitangentSums[i]) < 0 ? -1 : 1);
        })];
    }

    static Vector3 Normalize(Vector3 vector) => vector == Vector3.Zero ? vector : Vector3.Normalize(vector);

    static (long, long, long) RoundedPosition(Vector3 vertex)
    {
        var place = vertex * StepsPerUnit;
        return ((long)MathF.Round(place.X), (long)MathF.Round(place.Y), (long)MathF.Round(place.Z));
    }
}
