/*
 * Loads one file of named colours and styles into static tables. Each entry point first calls
 * Load, which asks TemplateFileCache for the file and rebuilds the tables if it gets another
 * object than last time. The elements are read from top to bottom through ValueParser, which
 * itself asks this class for colours and styles, so an element can only use names that stand above
 * it.
 */
using SkiaSharp;

namespace Engine;

/// <summary>The colours, text styles and materials of "shared/styles", by their names.</summary>
public static class Styles
{
    const string FilePath = "shared/styles";

    // The classes of elements that aren't named like their class.
    static readonly Dictionary<string, string> ClassNames = new() { ["Style"] = "TextStyle" };

    static TemplateFile? _file;
    static readonly Dictionary<string, SKColorF> Colors = new(StringComparer.Ordinal);
    static readonly Dictionary<(Type, string), object> StylesByName = [];
    /// <summary>
    /// The types with an element in the file. For these, ValueParser takes a text it can't parse as
    /// the name of a style.
    /// </summary>
    static readonly HashSet<Type> Types = [];

    /// <summary>Parses "INK", "#ff8a2b" or, with an opacity, "NIGHT .66". Returns null if the text is no colour.</summary>
    public static SKColorF? Color(string text)
    {
        Load();
        return Parse(text);
    }

    /// <summary>Replaces names of colours by hexadecimal numbers, for values that contain a colour among other things.</summary>
    internal static string ReplaceColorNames(string text)
    {
        Load();
        return string.Join(' ', text.Split(' ').Select(word => Colors.TryGetValue(word, out var color) ? Hex(color) : word));
    }

    internal static bool Knows(Type type)
    {
        Load();
        return Types.Contains(type);
    }

    internal static object? Find(Type type, string name)
    {
        Load();
        return StylesByName.GetValueOrDefault((type, name));
    }

    /// <summary>Finds a text style, a material or anything else that has a name in the file.</summary>
    public static T? Find<T>(string name) where T : class => (T?)Find(typeof(T), name);

    static SKColorF? Parse(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length is 0 or > 2) return null;
        // Names come first, so a colour in the file wins over a notation that SKColorF would also
        // understand.
        if (!Colors.TryGetValue(words[0], out var color) && !SKColorF.TryParse(words[0], out color)) return null;
        if (words.Length == 1) return color;
        // The opacity multiplies the colour's own: if NIGHT has an alpha of .5, "NIGHT .66" gives
        // .33.
        return ValueParser.TryParseNumber(words[1], out var alpha) ? color.WithAlpha(color.Alpha * alpha) : null;
    }

    /// <summary>
    /// Moves the top byte to the end: bits of 0x40ff8a2b give "#ff8a2b40".
    /// </summary>
    static string Hex(SKColorF color) => $"#{color.Bits << 8 | color.Bits >> 24:x8}";

    static void Load()
    {
        var file = TemplateFileCache.Find(FilePath);
        if (ReferenceEquals(file, _file)) return;
        // Set before the elements are read, because ValueParser calls back into Load, which would
        // otherwise start over without end.
        _file = file;
        Colors.Clear();
        StylesByName.Clear();
        Types.Clear();
        if (file is null) return;
        var faults = new Faults();
        foreach (var fault in file.Faults) faults.Add(fault);
        foreach (var element in file.Root?.Children ?? []) Read(element, faults);
        foreach (var fault in faults.Lines) Log.Error(fault);
    }

    static void Read(Element element, Faults faults)
    {
        if (element["name"] is not { } name)
        {
            faults.Add(element, $"{element.Name} needs a name");
            return;
        }
        if (element.Name == "Color")
        {
            // Parse also knows the colours read so far, so a colour can build on one above it,
            // such as "NIGHT .5".
            if (element["value"] is { } value && Parse(value.Text) is { } color) Colors[name.Text] = color;
            else faults.Add(element, $"\"{element["value"]?.Text}\" is no colour");
            return;
        }
        var type = typeof(Styles).Assembly.GetType("Engine." + ClassNames.GetValueOrDefault(element.Name, element.Name));
        if (type is null)
        {
            faults.Add(element, $"no kind of style \"{element.Name}\"");
            return;
        }
        Types.Add(type);
        var made = Activator.CreateInstance(type, nonPublic: true)!;
        foreach (var (member, value) in element.Values)
        {
            var property = type.GetProperties().FirstOrDefault(p => p.CanWrite && p.Name.Equals(member, StringComparison.OrdinalIgnoreCase));
            if (property is null)
            {
                // The name is the key of the table, so a type needs no property for it.
                if (member != "name") faults.Add(value, $"{type.Name} has no \"{member}\"");
            }
            else if (ValueParser.Read(property.PropertyType, value.Text, out var fault) is { } read) property.SetValue(made, read);
            else faults.Add(value, fault!);
        }
        // A later element of the same type and name replaces the earlier one.
        StylesByName[(type, name.Text)] = made;
    }
}
