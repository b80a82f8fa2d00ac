namespace Ostra.Stores;

// The actions of a marathon's map and its popups.

/// <summary>The map has been drawn. Requests what to show the player on arrival.</summary>
public sealed record MarathonRefreshMapStateAction;

/// <summary>Everything for the player's arrival has been shown.</summary>
public sealed record MarathonMapStateShownAction;

/// <summary>The celebration for clearing a stage for the first time has been shown.</summary>
public sealed record MarathonFirstClearShownAction;

/// <param name="Level">The level of a boss; 0 for the highest that the player has unlocked.</param>
public sealed record MarathonShowStageDetailAction(int StageId, int Level);

public sealed record MarathonOpenMenuAction;

/// <param name="DetailId">The district that the boss holds.</param>
public sealed record MarathonOpenBossStageAction(int DetailId);

public sealed record MarathonCheckNextMapAction;
public sealed record MarathonSelectMapAction(int DetailId);

/// <summary>The opening of the event has been shown.</summary>
public sealed record MarathonFirstStorySeenAction;

/// <summary>The ending after the last boss has been shown.</summary>
public sealed record MarathonClearStorySeenAction;

/// <param name="StoryPath">A story that was played to its end.</param>
public sealed record MarathonStorySeenAction(string StoryPath);
