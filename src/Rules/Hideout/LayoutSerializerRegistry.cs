/*
 * Maps version strings to serializers and picks one for each call. Writing takes the entry for
 * CurrentVersion, while reading first asks LayoutReader.VersionOf for the version and then has the
 * matching serializer read the text again from its start.
 */
using System.Text.Json;

namespace Ostra;

/// <summary>Writes hideouts in the newest version, and reads them in whichever they were stored.</summary>
public static class LayoutSerializerRegistry
{
    public const string CurrentVersion = "4.0.0";
    /// <summary>
    /// Assumed for documents without a header, so it must stay the version of LayoutSerializerV1.
    /// </summary>
    internal const string FirstVersion = "1.0.0";

    /// <summary>
    /// ToDictionary throws on a repeated key, so each serializer needs a version of its own.
    /// </summary>
    static readonly Dictionary<string, LayoutSerializer> Serializers =
        new LayoutSerializer[] { new LayoutSerializerV1(), new LayoutSerializerV2(), new LayoutSerializerV3(),
            new LayoutSerializerV4() }.ToDictionary(serializer => serializer.Version);

    public static string Serialize(HideoutLayoutDocument layout)
    {
        Log.Info("hideout serialize version:" + CurrentVersion);
        return Find(CurrentVersion).Serialize(layout);
    }

    /// <exception cref="FormatException">The document isn't a layout. Callers should then show <see cref="HideoutLayoutDocument.CreateDefault"/>.</exception>
    public static HideoutLayoutDocument Deserialize(string json)
    {
        try
        {
            var version = LayoutReader.VersionOf(json);
            var serializer = Find(version);
            Log.Info("hideout deserialize version:" + version);
            return serializer.Deserialize(json);
        }
        catch (Exception broken) when (broken is JsonException or InvalidOperationException or KeyNotFoundException)
        {
            // A FormatException from Find or LayoutReader isn't caught by the filter, as it
            // already has the type that callers handle.
            throw new FormatException(broken.Message, broken);
        }
    }

    static LayoutSerializer Find(string version) =>
        Serializers.GetValueOrDefault(version) ?? throw new FormatException("Not found serializer version : " + version);
}
