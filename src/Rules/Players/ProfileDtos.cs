namespace Ostra;

public enum FriendPopupMode { Confirm = 0, Friend = 1, FriendRequest = 2 }

/// <summary>Another player in a list.</summary>
/// <param name="Title">The id of the player's emblem.</param>
public sealed record FriendRowDto(string NickName, long SecondsSinceLogin, string UserId, string IconName, int Level, int Title,
    int DeckPower, int HighestDeckPower, FriendPopupMode Mode);

/// <summary>An icon that the player can choose for the profile. Also used for emblems, with the emblem's id as the only value.</summary>
public sealed record ProfileIconDto(int CharacterUniqId, int AnotherCostumeSkinId = 0, string IconKey = "", CategoryTags? Tags = null,
    DateTime AcquiredAt = default, int Rarity = 0);

public enum HelpTextKind { Title = 0, SubTitle = 1 }

public sealed record HelpTopicDto(int HelpId, string Title);

/// <summary>One line of the help: a topic, or one of its texts.</summary>
public sealed record HelpItemDto(int HelpId, int HelpDetailId, string Title, string SubTitle, string Description, string ImagePath)
{
    public HelpItemDto(int helpId, string title) : this(helpId, 0, title, "", "", "") => Kind = HelpTextKind.Title;
    public HelpTextKind Kind { get; } = HelpTextKind.SubTitle;
}
