using System.Globalization;
using System.Text.Json;
using Ostra.Stores;

namespace Ostra.OutGame.Story;

/// <summary>Reads a story in the player's language: a table whose rows are commands, in steps from tap to tap.</summary>
public sealed class StoryScriptLoader
{
    const int HeadingRows = 2;
    const string None = "0";

    /// <summary>Loads a story. If it is missing, there are no steps.</summary>
    public IReadOnlyList<StoryStepDTO> Load(string storyPath)
    {
        var path = $"Story/{storyPath}_{TextTables.Language.Code()}";
        var text = AppServices.ResourceProvider?.LoadOnScene<string>(path, Scenes.Active.Name);
        return text is null ? [] : Read(text.Replace('\'', '’'));
    }

    /// <summary>The steps keep their own numbers, so that an answer leads to the right step even after a gap.</summary>
    public static IReadOnlyList<StoryStepDTO> Read(string text)
    {
        using var document = JsonDocument.Parse(text);
        if (!document.RootElement.TryGetProperty("command", out var rows)) return [];
        var commands = rows.EnumerateArray().Skip(HeadingRows).Select(ReadRow);
        var steps = commands.GroupBy(command => command.StepId).OrderBy(step => step.Key);
        return [.. steps.Select(step => new StoryStepDTO(step.Key, [.. step]))];
    }

    static StoryDetailDTO ReadRow(JsonElement row)
    {
        string Cell(int index) => index < row.GetArrayLength() ? row[index].ToString() : None;
        return new(int.Parse(Cell(1), CultureInfo.InvariantCulture), ParseEnum(Cell(2), StoryCommandType.None), Cell(3), Cell(4), Cell(5),
            Cell(6), Cell(7));
    }

    /// <summary>Parses the name or number of an enum value. The spelling must be exact.</summary>
    public static T ParseEnum<T>(string text, T standard) where T : struct, Enum =>
        Enum.TryParse<T>(text, out var value) && Enum.IsDefined(value) ? value : standard;
}
