namespace Ostra.Data;

/// <summary>The texts that the client's own code shows, in the player's language.</summary>
public static class LocalizedText
{
    public const string Table = "ScriptEmbeddedStrings";

    public static string Get(string key, Language? language = null) => Tables.Get(Table, key, language).Replace('\'', '’');
}
