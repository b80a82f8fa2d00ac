using System.Text.Json.Nodes;

namespace Kestrune;

/// <summary>Members are read by their text, so a number and the same number as a string mean the same.</summary>
public static class JsonExtension
{
    public static string Text(this JsonNode? node, string key, string defaultText = "") =>
        (node as JsonObject)?[key]?.ToString() ?? defaultText;

    public static int Int(this JsonNode? node, string key, string defaultText = "") => node.Text(key, defaultText).ToInt();
}
