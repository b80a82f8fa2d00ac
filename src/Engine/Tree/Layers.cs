namespace Engine;

/// <summary>
/// The names of the layers that cameras choose from, and of the sorting layers from back
/// to front. The game defines its own in "shared/layers"; layer 0 is always "Default".
/// </summary>
public static class Layers
{
    /// <summary>The layer of films, so that the cameras that record them see nothing else.</summary>
    internal const int FilmLayer = 31;

    static readonly string?[] Names = new string?[32];
    static string[] _sorting = ["Default"];

    static Layers() => Names[0] = "Default";

    public static void Name(int number, string name) => Names[number] = name;

    /// <summary>Returns the number of a layer. An unknown name is logged and gives 0.</summary>
    public static int Number(string name)
    {
        var number = Array.IndexOf(Names, name);
        if (number < 0 && LayerFile.Read()) number = Array.IndexOf(Names, name);
        if (number >= 0) return number;
        Log.Once(LogKind.Error, $"no layer \"{name}\"");
        return 0;
    }

    /// <summary>Sorting layers from the back to the front.</summary>
    public static IReadOnlyList<string> Sorting { get => _sorting; set => _sorting = [.. value]; }

    internal static int Order(string? sortLayer)
    {
        if (string.IsNullOrEmpty(sortLayer)) return 0;
        var order = Array.IndexOf(_sorting, sortLayer);
        if (order < 0 && LayerFile.Read()) order = Array.IndexOf(_sorting, sortLayer);
        if (order >= 0) return order;
        Log.Once(LogKind.Error, $"no sorting layer \"{sortLayer}\"");
        return 0;
    }
}

/// <summary>A set of layers.</summary>
public readonly record struct LayerMask(uint Bits)
{
    public static readonly LayerMask All = new(uint.MaxValue);

    public static LayerMask Of(params ReadOnlySpan<string> names)
    {
        var bits = 0u;
        foreach (var name in names) bits |= 1u << Layers.Number(name);
        return new(bits);
    }

    public bool Has(int layer) => (Bits & (1u << layer)) != 0;
}
