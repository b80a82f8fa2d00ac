namespace Engine;

/// <summary>Identifies a cached image: a drawing in one size, rotation and tint.</summary>
/// <param name="Tint">Red, green and blue; white changes nothing.</param>
readonly record struct ImageKey(Drawing Drawing, int M11, int M12, int M21, int M22, uint Tint)
{
    /// <summary>The precision of matrices: smaller differences don't need another image.</summary>
    const float StepsPerUnit = 4096;

    public ImageKey(Drawing drawing, in Matrix3x2 matrix, uint tint)
        : this(drawing, ToSteps(matrix.M11), ToSteps(matrix.M12), ToSteps(matrix.M21), ToSteps(matrix.M22), tint)
    {
    }

    /// <inheritdoc cref="CachedImage.Matrix"/>
    public Matrix3x2 Matrix => new(M11 / StepsPerUnit, M12 / StepsPerUnit, M21 / StepsPerUnit, M22 / StepsPerUnit, 0, 0);

    static int ToSteps(float value) => (int)MathF.Round(value * StepsPerUnit);
}
