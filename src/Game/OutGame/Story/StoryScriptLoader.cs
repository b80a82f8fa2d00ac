using System.Globalization;
using System.Text.Json;
using Ostra.Stores;

namespace Ostra.OutGame.Story;

/// <summary>Reads a story in the player's language: a table whose rows are commands, in steps from tap to tap.</summary>
public sealed class StoryScriptLoader
{
    const int HeadingRows = 2;
    const string None = "0";

    /// <summary>A story that is missing is an empty one.</summary>
    public IReadOnlyList<StoryStepDTO> Load(string storyPath) =>
        AppServices.ResourceProvider?.LoadOnScene<string>($"Story/{storyPath}_{Tables.Language.Code()}", Scenes.Active.Name) is { } text
        ? Read(text.Replace('\'', '’')) : [];

    /// <summary>Steps go by their own numbers, so that a choice finds its target also after a gap.</summary>
    public static IReadOnlyList<StoryStepDTO> Read(string text)
    {
        using var document = JsonDocument.Parse(text);
        if (!document.RootElement.TryGetProperty("command", out var rows)) return [];
        return [.. rows.EnumerateArray().Skip(HeadingRows).Select(ReadRow).GroupBy(command => command.StepId).OrderBy(step => step.Key)
            .Select(step => new StoryStepDTO(step.Key, [.. step]))];
    }

    static StoryDetailDTO ReadRow(JsonElement row)
    {
        string Cell(int index) => index < row.GetArrayLength() ? row[index].ToString() : None;
        return new(int.Parse(Cell(1), CultureInfo.InvariantCulture), Word(Cell(2), StoryCommandType.None), Cell(3), Cell(4), Cell(5),
            Cell(6), Cell(7));
    }

    /// <summary>A word or number of an enumeration, exactly as it is spelled there.</summary>
    public static T Word<T>(string text, T standard) where T : struct, Enum =>
        Enum.TryParse<T>(text, out var value) && Enum.IsDefined(value) ? value : standard;
}
