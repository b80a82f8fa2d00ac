using System.Globalization;

namespace Ostra;

/// <summary>
/// What a mission asks for, or what has just happened: which road, courier or item. The mission's key says what the four numbers are; those
/// that it doesn't need are 0. In a mission, 0 also stands for any.
/// </summary>
public readonly record struct MissionSubject(int First = 0, int Second = 0, int Third = 0, int Fourth = 0)
{
    public static implicit operator MissionSubject(int only) => new(only);

    /// <summary>As it stands in the stored keys.</summary>
    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{First}.{Second}.{Third}.{Fourth}");
}
