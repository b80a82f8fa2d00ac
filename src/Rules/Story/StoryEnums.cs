namespace Ostra;

/// <summary>Where the story player shows its text window.</summary>
public enum StoryPosition { Middle = 0, Footer = 1 }

/// <summary>When a story of a map is played.</summary>
public enum StoryTiming { Start = 0, Boss = 1, Clear = 2, OP = 3, ED = 4 }
