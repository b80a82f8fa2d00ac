using System.Globalization;

namespace Ostra;

/// <summary>
/// What a mission asks for, or what has just happened: which stage, courier or item. What the four numbers
/// mean depends on the mission's key; those that it doesn't need are 0. In a mission, 0 also means any.
/// </summary>
public readonly record struct MissionSubject(int First = 0, int Second = 0, int Third = 0, int Fourth = 0)
{
    public static implicit operator MissionSubject(int only) => new(only);

    /// <summary>Returns the form in which it is part of stored mission keys.</summary>
    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{First}.{Second}.{Third}.{Fourth}");
}
