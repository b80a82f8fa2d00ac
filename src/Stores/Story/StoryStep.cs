namespace Ostra.Stores;

/// <summary>What a story can do. Scripts name these, or give the number.</summary>
public enum StoryCommandType
{
    None = 0, Chara = 1, Text = 2, Bgm = 3, Se = 4, Voice = 5, Bg = 6, Wait = 7, CutIn = 8, Video = 9,
    Shake = 10, Select = 11, End = 12
}

/// <summary>One command; what its parameters mean depends on it. "0" stands for none.</summary>
public sealed record StoryDetailDTO(int StepId, StoryCommandType Command, string Param1, string Param2, string Param3, string Param4,
    string Param5);

/// <summary>What happens between two taps.</summary>
public sealed record StoryStepDTO(int StepId, IReadOnlyList<StoryDetailDTO> Commands);
