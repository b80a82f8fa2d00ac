/*
 * Converts values to a common Vector4 and back. Pack chooses by the runtime type of the value and
 * Unpack by its type argument, so the two must agree on which component holds what. Supports tells
 * beforehand whether a type can be interpolated.
 */
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Engine;

/// <summary>Packs each type that can be interpolated into a Vector4, so that the same code animates all of them without boxing.</summary>
static class Interpolable
{
    public static bool Supports(Type type)
    {
        // A nullable type counts as the type it wraps.
        type = Nullable.GetUnderlyingType(type) ?? type;
        return type == typeof(float) || type == typeof(int) || type == typeof(long) || type == typeof(double) || type == typeof(Vector2)
            || type == typeof(Vector3) || type == typeof(Vector4) || type == typeof(SKColorF) || type == typeof(Edges);
    }

    /// <summary>
    /// Null and unlisted types give a zero vector instead of an exception. A nullable that has a
    /// value is boxed as the plain value, so it needs no arm of its own. Whole numbers pass through
    /// a float and are exact only up to 16777216; 16777217 comes back as 16777216.
    /// </summary>
    public static Vector4 Pack(object? value) => value switch
    {
        float v => new(v, 0, 0, 0),
        int v => new(v, 0, 0, 0),
        long v => new(v, 0, 0, 0),
        double v => new((float)v, 0, 0, 0),
        Vector2 v => new(v, 0, 0),
        Vector3 v => new(v, 0),
        Vector4 v => v,
        SKColorF v => new(v.Red, v.Green, v.Blue, v.Alpha),
        Angles v => new(v.Degrees, 0),
        Scaling v => new(v.Factor, 0),
        Edges v => new(v.Left, v.Top, v.Right, v.Bottom),
        _ => default,
    };

    /// <summary>The JIT compiler removes the type checks.</summary>
    public static T Unpack<T>(in Vector4 v)
    {
        if (typeof(T) == typeof(float)) return As<float, T>(v.X);
        if (typeof(T) == typeof(float?)) return As<float?, T>(v.X);
        // Rounds because a cast alone would cut 2.9 down to 2.
        if (typeof(T) == typeof(int)) return As<int, T>((int)MathF.Round(v.X));
        if (typeof(T) == typeof(long)) return As<long, T>((long)MathF.Round(v.X));
        if (typeof(T) == typeof(double)) return As<double, T>(v.X);
        if (typeof(T) == typeof(Vector2)) return As<Vector2, T>(new(v.X, v.Y));
        if (typeof(T) == typeof(Vector2?)) return As<Vector2?, T>(new Vector2(v.X, v.Y));
        if (typeof(T) == typeof(Vector3)) return As<Vector3, T>(new(v.X, v.Y, v.Z));
        if (typeof(T) == typeof(Vector4)) return As<Vector4, T>(v);
        if (typeof(T) == typeof(SKColorF)) return As<SKColorF, T>(new(v.X, v.Y, v.Z, v.W));
        if (typeof(T) == typeof(SKColorF?)) return As<SKColorF?, T>(new SKColorF(v.X, v.Y, v.Z, v.W));
        if (typeof(T) == typeof(Edges)) return As<Edges, T>(new(v.X, v.Y, v.Z, v.W));
        throw new NotSupportedException($"{typeof(T)} cannot be mixed");
    }

    /// <summary>
    /// Reinterprets the memory without converting anything, so both types must be identical. The
    /// typeof test before each call ensures that.
    /// </summary>
    static TTo As<TFrom, TTo>(TFrom value) => Unsafe.As<TFrom, TTo>(ref value);
}
