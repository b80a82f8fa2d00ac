namespace Ostra.Stores;

public enum SpecialPageVisibility { None = 0, Show = 1, Hide = 2 }

public sealed record SetSpecialPageVisibilityAction(SpecialPageVisibility Visibility);
public sealed record RefreshSpecialPageTimerAction;
public sealed record MarkSpecialPageSeenAction;
/// <summary>Lets the courier on the page tell its story.</summary>
public sealed record PlaySpecialPageTalkAction;
