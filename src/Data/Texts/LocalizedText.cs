using System.Globalization;
using System.Runtime.CompilerServices;

namespace Ostra.Data;

/// <summary>The client's own texts, for its code and its templates, in the player's language.</summary>
public static class LocalizedText
{
    public const string Table = "ScriptEmbeddedStrings";

    /// <summary>Caches the parsed files, for when the game is restarted in the same process, as in tests.</summary>
    static readonly ConditionalWeakTable<string, Dictionary<string, string>> ParsedFiles = [];

    public static string Get(string key, Language? language = null) => TextTables.Get(Table, key, language).Replace('\'', '’');

    /// <summary>Returns the text with its placeholders filled in.</summary>
    public static string Format(string key, params object?[] values) =>
        KoreanParticles.ChooseForms(string.Format(CultureInfo.CurrentCulture, Get(key), values));

    /// <summary>Reads the texts of all languages from the content: lines of key and text, in which "\n" breaks the line.</summary>
    public static void Load()
    {
        foreach (var language in Enum.GetValues<Language>())
            if (Assets.Load<string>($"texts/{language.Code()}") is { } lines) TextTables.Set(Table, language, ParsedFiles.GetValue(lines, Read));
    }

    static Dictionary<string, string> Read(string lines)
    {
        var texts = new Dictionary<string, string>(StringComparer.Ordinal);
        foreach (var line in lines.Split('\n').Skip(1))
            if (line.Split('\t') is [var key, var text, ..]) texts[key] = text.Replace("\\n", "\n");
        return texts;
    }
}
