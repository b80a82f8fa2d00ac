using Kestrune;

namespace Ostra.Stores;

/// <param name="Thumbnail">A <see cref="ThumbnailKey"/>.</param>
/// <param name="Title">Id of the emblem.</param>
public sealed record PlayerProfile(string DisplayableUserId, string Nickname, string Thumbnail, int Level, int DeckPower,
    int HighestDeckPower, int Title,
    int LoginCount, int StagePlayCount, int StageClearCount, int CharacterCount, int SupportCardCount, PieceColor ThumbnailColor);

/// <inheritdoc cref="PlayerProfile"/>
public sealed record OtherUserProfile(string DisplayableUserId, string Nickname, string Thumbnail, int Level, int DeckPower,
    int HighestDeckPower, int Title,
    IReadOnlyList<SharedDeckCharacter> DeckCharacters, DateTime LastLoginAt, PieceColor ThumbnailColor,
    FriendParamStatusType FriendParamStatus);
