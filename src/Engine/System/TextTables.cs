namespace Engine;

public enum Language { English, Korean, TraditionalChinese, French }

/// <summary>Texts in the player's language. A key that it lacks is read in the fallback language.</summary>
public static class TextTables
{
    const string UnknownText = "Unknown text";
    static readonly Dictionary<(string Table, Language Language), IReadOnlyDictionary<string, string>> Loaded = [];
    static readonly Subject<Language> Changes = new();

    const Language Fallback = Language.English;

    public static Language Language
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Version++;
            Changes.OnNext(value);
        }
    }

    public static Observable<Language> LanguageChanged => Changes;

    /// <summary>"en", "ko", "zh-TW" or "fr".</summary>
    public static string Code(this Language language) => language switch
    {
        Language.Korean => "ko",
        Language.TraditionalChinese => "zh-TW",
        Language.French => "fr",
        _ => "en",
    };

    /// <summary>Increases whenever the text of a key may have changed.</summary>
    internal static int Version { get; private set; }

    public static void Set(string table, Language language, IReadOnlyDictionary<string, string> texts)
    {
        Loaded[(table, language)] = texts;
        Version++;
    }

    /// <summary>The text of this key in whichever table has it.</summary>
    internal static string? Find(string key)
    {
        foreach (var (table, language) in Loaded.Keys)
            if (language == Fallback && Find(table, key, Language) is { } text) return text;
        return null;
    }

    /// <summary>Keys that this language lacks, and so reads in the fallback language.</summary>
    public static IEnumerable<string> MissingKeys(string table, Language language) =>
        Loaded[(table, Fallback)].Keys.Where(key => !Loaded.TryGetValue((table, language), out var texts) || !texts.ContainsKey(key));

    public static bool Has(string table, string key) => Find(table, key, Language) is not null;

    public static string Get(string table, string key, Language? language = null)
    {
        if (Find(table, key, language ?? Language) is { } text) return text;
        Log.Once(LogKind.Warning, $"no text \"{key}\" in \"{table}\"");
        return UnknownText;
    }

    static string? Find(string table, string key, Language language)
    {
        if (Loaded.TryGetValue((table, language), out var texts) && texts.TryGetValue(key, out var text)) return text;
        return language == Fallback ? null : Find(table, key, Fallback);
    }
}
