using System.Globalization;

namespace Ostra.Debugging;

/// <summary>A line of the developers' panel.</summary>
public abstract record DebugEntry(string Name);

/// <summary>Something to press. What it starts goes on by itself; a failure stands in the log.</summary>
public sealed record DebugButton(string Name, Func<Task> Press) : DebugEntry(Name);

/// <summary>Something only to read.</summary>
public sealed record DebugNote(string Name) : DebugEntry(Name);

/// <summary>A number, a text, a choice or a switch.</summary>
public sealed record DebugValue(string Name, Type Type, Func<object> Get, Action<object> Set) : DebugEntry(Name)
{
    public bool IsSwitch => Type == typeof(bool);
    public bool HasSteps => Type.IsEnum || Type == typeof(int) || Type == typeof(float);

    public string Text => Convert.ToString(Get(), CultureInfo.InvariantCulture) ?? "";

    /// <summary>What can't be read as such a value changes nothing.</summary>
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

    /// <summary>One further up or down.</summary>
    public void Step(int way) => Set(Get() switch
    {
        int number => number + way,
        float number => Step(number, way),
        var choice => Next(Enum.GetValues(Type), choice, way),
    });

    /// <summary>The second digit changes, whatever the size.</summary>
    static float Step(float number, int way)
    {
        var step = number == 0 ? .1 : Math.Pow(10, Math.Floor(Math.Log10(Math.Abs(number))) - 1);
        return (float)Math.Round(number + way * step, 6);
    }

    static object Next(Array choices, object now, int way) =>
        choices.GetValue((Array.IndexOf(choices, now) + way + choices.Length) % choices.Length)!;
}
