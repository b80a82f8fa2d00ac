/*
 * Looks up the questions, confirmations and warnings for friend requests, anew at each read. A key
 * is "const-friend-menu-" followed by the property's name in lower case with hyphens, so renaming
 * one side means checking the other. The texts come from LocalizedText.Get: placeholders and
 * double Korean particles such as "을(를)" would stay in them as they are.
 */
namespace Ostra.Data;

/// <summary>Texts of the friend screens.</summary>
public static class FriendMenuTexts
{
    public static string AskFriendRequest => LocalizedText.Get("const-friend-menu-ask-friend-request");
    public static string CompleteFriendRequest => LocalizedText.Get("const-friend-menu-complete-friend-request");
    /// <summary>
    /// The next two texts differ in direction: a request already sent, or one already received.
    /// </summary>
    public static string WarningAlreadySentFriendRequest => LocalizedText.Get("const-friend-menu-warning-already-sent-friend-request");
    public static string WarningAlreadyReceivedRequest => LocalizedText.Get("const-friend-menu-warning-already-received-request");
    public static string AskCancelFriend => LocalizedText.Get("const-friend-menu-ask-cancel-friend");
    public static string CompleteCancelFriend => LocalizedText.Get("const-friend-menu-complete-cancel-friend");
    public static string AskAcceptFriendRequest => LocalizedText.Get("const-friend-menu-ask-accept-friend-request");
    public static string WarningIsAlreadyFriend => LocalizedText.Get("const-friend-menu-warning-is-already-friend");
    public static string WarningIsAlreadyCancelFriend => LocalizedText.Get("const-friend-menu-warning-is-already-cancel-friend");
    public static string CompleteAcceptFriend => LocalizedText.Get("const-friend-menu-complete-accept-friend");
    public static string CompleteDenyFriend => LocalizedText.Get("const-friend-menu-complete-deny-friend");
    /// <summary>
    /// The limit has two texts, one for the player and one for the target, so callers must know
    /// whose limit was reached.
    /// </summary>
    public static string WarningPlayerReachingMaxFriend => LocalizedText.Get("const-friend-menu-warning-player-reaching-max-friend");
    public static string WarningTargetReachingMaxFriend => LocalizedText.Get("const-friend-menu-warning-target-reaching-max-friend");
    public static string WarningNoIdInput => LocalizedText.Get("const-friend-menu-warning-no-id-input");
    public static string WarningNoUserHit => LocalizedText.Get("const-friend-menu-warning-no-user-hit");
    public static string WarningRequestYourself => LocalizedText.Get("const-friend-menu-warning-request-yourself");
    public static string WarningUnexpectedResponse => LocalizedText.Get("const-friend-menu-warning-unexpected-response");
}
