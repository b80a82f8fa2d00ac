namespace Ostra.Stores;

/// <summary>The player has completed a step of the tutorial.</summary>
public sealed record AdvanceTutorialStepAction;

public sealed record SetOpeningStoryWatchedAction(bool Watched);

/// <summary>The map has been drawn. The tutorial can explain it now, or its secret stage can open.</summary>
public sealed record TutorialMapReadyAction;

/// <summary>Gives the player what they have drawn in the tutorial.</summary>
public sealed record ApplyTutorialGachaResultAction(IReadOnlyList<GachaResultItemDto> Results);

/// <summary>Shows the pages about a feature, however often they were seen.</summary>
public sealed record ShowHelpPagesAction(TutorialType HelpId);

/// <summary>Explains a feature that the player meets for the first time.</summary>
public sealed record ShowTutorialAction(TutorialType TutorialId);

public sealed record MarkTutorialDoneAction(TutorialType TutorialId);

/// <summary>The explanation was closed.</summary>
public sealed record CompleteTutorialAction(TutorialType TutorialId);

public sealed record TutorialArrowShownAction;
public sealed record TutorialArrowHiddenAction;
