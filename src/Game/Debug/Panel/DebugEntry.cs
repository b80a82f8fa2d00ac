using System.Globalization;

namespace Ostra.Debugging;

/// <summary>A line of the debug panel.</summary>
public abstract record DebugEntry(string Name);

/// <summary>A button. Its task runs in the background; failures are logged.</summary>
public sealed record DebugButton(string Name, Func<Task> Press) : DebugEntry(Name);

/// <summary>A text.</summary>
public sealed record DebugNote(string Name) : DebugEntry(Name);

/// <summary>A value to edit: a number, a text, an enum or a bool.</summary>
public sealed record DebugValue(string Name, Type Type, Func<object> Get, Action<object> Set) : DebugEntry(Name)
{
    public bool IsSwitch => Type == typeof(bool);
    public bool HasSteps => Type.IsEnum || Type == typeof(int) || Type == typeof(float);

    public string Text => Convert.ToString(Get(), CultureInfo.InvariantCulture) ?? "";

    /// <summary>Sets the value from a text. If that can't be parsed, nothing changes.</summary>
    public void Take(string text)
    {
        try
        {
            Set(Type.IsEnum ? Enum.Parse(Type, text, ignoreCase: true) : Convert.ChangeType(text, Type, CultureInfo.InvariantCulture));
        }
        catch (Exception unreadable) when (unreadable is FormatException or OverflowException or ArgumentException)
        {
            Log.Warning($"{Name}: \"{text}\" is no {Type.Name}");
        }
    }

    /// <summary>Steps to the next or previous value.</summary>
    public void Step(int direction) => Set(Get() switch
    {
        int number => number + direction,
        float number => Step(number, direction),
        var choice => Next(Enum.GetValues(Type), choice, direction),
    });

    /// <summary>Changes the second digit, whatever the size of the number.</summary>
    static float Step(float number, int direction)
    {
        var step = number == 0 ? .1 : Math.Pow(10, Math.Floor(Math.Log10(Math.Abs(number))) - 1);
        return (float)Math.Round(number + direction * step, 6);
    }

    static object Next(Array choices, object now, int direction) =>
        choices.GetValue((Array.IndexOf(choices, now) + direction + choices.Length) % choices.Length)!;
}
