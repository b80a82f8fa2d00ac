namespace Ostra.Stores;

/// <summary>A step of the first run is done.</summary>
public sealed record AdvanceTutorialStepAction;

public sealed record SetOpeningStoryWatchedAction(bool Watched);

/// <summary>The map stands and is ready to be explained, or to open its secret stage.</summary>
public sealed record TutorialMapReadyAction;

/// <summary>The player has seen what the first recruiting gave.</summary>
public sealed record ApplyTutorialGachaResultAction(IReadOnlyList<GachaResultItemDto> Results);

/// <summary>Shows the pages of a feature, however often they were seen.</summary>
public sealed record ShowHelpPagesAction(TutorialType HelpId);

/// <summary>Explains a feature that the player meets for the first time.</summary>
public sealed record ShowTutorialAction(TutorialType TutorialId);

public sealed record MarkTutorialDoneAction(TutorialType TutorialId);

/// <summary>The explanation was closed.</summary>
public sealed record CompleteTutorialAction(TutorialType TutorialId);

public sealed record TutorialArrowShownAction;
public sealed record TutorialArrowHiddenAction;
