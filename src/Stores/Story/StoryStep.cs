namespace Ostra.Stores;

/// <summary>The commands of a story. Scripts contain either their name or their number.</summary>
public enum StoryCommandType
{
    None = 0, Chara = 1, Text = 2, Bgm = 3, Se = 4, Voice = 5, Bg = 6, Wait = 7, CutIn = 8, Video = 9,
    Shake = 10, Select = 11, End = 12
}

/// <summary>One command. The meaning of the parameters depends on it; "0" stands for none.</summary>
public sealed record StoryDetailDTO(int StepId, StoryCommandType Command, string Param1, string Param2, string Param3, string Param4,
    string Param5);

/// <summary>The commands that run between two taps.</summary>
public sealed record StoryStepDTO(int StepId, IReadOnlyList<StoryDetailDTO> Commands);
