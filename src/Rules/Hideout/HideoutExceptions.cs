namespace Ostra;

/// <summary>A failure of the hideout, with what its popup says.</summary>
public abstract class HideoutException(string code, string title, string message, FollowUpAction followUp, Exception? inner = null)
    : GameErrorCodeException(code, title, message, followUp, inner);

/// <summary>Something that the player owns lacks a part of its data: the hideout can't open.</summary>
public sealed class HideoutInitializeException(string code) : HideoutException(code,
    LocalizedText.Get("hideout-exception-initialize-exception-title"), LocalizedText.Get("hideout-exception-initialize-exception-message"),
    FollowUpAction.GotoTitle);

/// <summary>One of the player's locations could not be changed.</summary>
public sealed class HideoutLocationException(string code, Exception? inner = null) : HideoutException(code,
    LocalizedText.Get("hideout-exception-location-exception-title"), LocalizedText.Get("hideout-exception-location-exception-message"),
    FollowUpAction.GotoTitle, inner);

/// <summary>An element could not be shown.</summary>
public sealed class HideoutResourceException(string code, FollowUpAction followUp, Exception? inner = null) : HideoutException(code,
    LocalizedText.Get("hideout-exception-resource-exception-title"), LocalizedText.Get("hideout-exception-resource-exception-message"),
    followUp, inner);
