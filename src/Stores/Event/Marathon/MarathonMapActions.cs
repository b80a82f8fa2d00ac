namespace Ostra.Stores;

// What the map of a town run and its popups ask for.

/// <summary>The field is drawn: what has happened since the player saw it last?</summary>
public sealed record MarathonRefreshMapStateAction;

/// <summary>All of that has been shown.</summary>
public sealed record MarathonMapStateShownAction;

/// <summary>The road that was cleared for the first time has been celebrated.</summary>
public sealed record MarathonFirstClearShownAction;

/// <param name="Level">Of a boss; 0 for the highest that the player may dare.</param>
public sealed record MarathonShowStageDetailAction(int StageId, int Level);

public sealed record MarathonOpenMenuAction;

/// <param name="DetailId">The district that the boss holds.</param>
public sealed record MarathonOpenBossStageAction(int DetailId);

public sealed record MarathonCheckNextMapAction;
public sealed record MarathonSelectMapAction(int DetailId);

/// <summary>The run was opened before the player's eyes.</summary>
public sealed record MarathonFirstStorySeenAction;

/// <summary>Every boss is beaten, and that was celebrated.</summary>
public sealed record MarathonClearStorySeenAction;

/// <param name="StoryPath">One that was told to its end.</param>
public sealed record MarathonStorySeenAction(string StoryPath);
