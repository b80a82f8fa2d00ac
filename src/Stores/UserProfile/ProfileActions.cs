using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Shows the player's own profile.</summary>
public sealed record ReloadProfileAction;
public sealed record FetchOtherUserProfileAction(string UserId) : IAsyncAction;
public sealed record SelectOtherUserDeckCharacterAction(int Index);
public sealed record ValidateNicknameAction(string Nickname);
public sealed record ChangeNicknameAction(string Nickname) : IAsyncAction;
public sealed record ChangeThumbnailAction(string ThumbnailKey) : IAsyncAction;
public sealed record ChangeTitleAction(int TitleId) : IAsyncAction;
/// <summary>Sends the player's current profile to the backend, for other players to see.</summary>
public sealed record SyncProfileAction : IAsyncAction;
/// <summary>Sends the profile and the team.</summary>
public sealed record SyncProfileAndDeckAction : IAsyncAction;
/// <summary>Sends the profile and the team of a new player.</summary>
public sealed record RegisterInitialProfileAction : IAsyncAction;
public sealed record AddPlayerExpAction(int Exp) : IAsyncAction;
public sealed record UpdateLayoutScoreAction(int Score) : IAsyncAction;
