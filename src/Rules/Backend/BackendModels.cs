/*
 * Copies answers of the Kestrune client into records, so that their users don't depend on the
 * response types. GameApi creates them after a request, mostly through the second constructor of a
 * record, which hands the fields of the answer to the first one by position. Many neighbouring
 * parameters have the same type, so two swapped arguments would still compile and only show up as
 * wrong data. Records compare by value, but lists in them by reference: two models with equal
 * lists from separate answers are not equal.
 */
using Kestrune;

namespace Ostra;

// The backend's responses, as stores and views use them.

public sealed record TicketModel(int TicketId, int TicketCount);

/// <summary>
/// GameApi sets the count of any ticket that is missing from Tickets to 0, so the list must be
/// complete, not just contain changes.
/// </summary>
public sealed record CurrencyBalanceModel(int PaidCurrencyAmount, int FreeCurrencyAmount, IReadOnlyList<TicketModel> Tickets)
{
    /// <summary>
    /// Takes the interface because several kinds of answers carry balances, the account among them.
    /// </summary>
    public CurrencyBalanceModel(IBalanceResponse answer) : this(
        answer.PaidCurrencyAmount, answer.FreeCurrencyAmount,
        [.. answer.Tickets.Select(ticket => new TicketModel(ticket.TicketId, ticket.TicketCount))])
    { }
}

/// <summary>The player's own account, with all that waits to be claimed.</summary>
public sealed record UserInformationModel(
    CurrencyBalanceModel Currency,
    string DisplayableUserId,
    string Nickname,
    DateTime LastLoginAt,
    DateTime UserFirstRegisteredAt,
    string Thumbnail,
    int Level,
    int Title,
    int DeckPower,
    int HighestDeckPower,
    int FriendCount,
    int FriendCountMax,
    IReadOnlyList<OapRewardDto> Compensations,
    IReadOnlyList<OapAchievementDto> OfferWallRewards,
    IReadOnlyList<OapPurchaseDto> ExternalPaymentRewards)
{
    /// <summary>
    /// The answer itself carries the balances, so it is passed on whole for Currency. These can be
    /// older than the ones in GameApi, which doesn't apply them if another response arrived during
    /// an update of the account. Compensations and offer wall rewards differ only in the name of
    /// their id, while a payment contains a list of its own with the products bought. Select throws
    /// on null, so the answer must have all these lists, even if empty.
    /// </summary>
    public UserInformationModel(UserInformationResponse answer) : this(
        new CurrencyBalanceModel(answer), answer.DisplayableUserId, answer.Nickname, answer.LastLoginAt, answer.UserFirstRegisteredAt,
        answer.Thumbnail, answer.Level, answer.Title, answer.DeckPower, answer.HighestDeckPower, answer.FriendCount, answer.FriendCountMax,
        [.. answer.Compensations.Select(grant => new OapRewardDto(
            grant.CompensationId, grant.Message, grant.ItemType, grant.ItemId, grant.ItemAmount, grant.ValidateId,
            grant.StartDate, grant.EndDate, grant.VersionIos, grant.VersionAndroid))],
        [.. answer.OfferWallRewards.Select(grant => new OapAchievementDto(
            grant.AchievedId, grant.Message, grant.ItemType, grant.ItemId, grant.ItemAmount, grant.ValidateId,
            grant.StartDate, grant.EndDate, grant.VersionIos, grant.VersionAndroid))],
        [.. answer.ExternalPaymentRewards.Select(payment => new OapPurchaseDto(
            payment.TransactionId, payment.Price, payment.PurchaseDate,
            [.. payment.Items.Select(item => new OapPurchaseProductDto(item.OapProductId, item.Count, item.UnitLabel))]))])
    { }
}

/// <summary>
/// Used for the list of friends and for friend requests alike.
/// </summary>
public sealed record FriendModel(
    string Nickname, DateTime LastLoginAt, string DisplayableFriendId, string Thumbnail, int Level, int Title, int DeckPower,
    int HighestDeckPower, bool IsFriend, bool SentGoodToday)
{
    /// <summary>
    /// The level is called UserLevel in this answer.
    /// </summary>
    public FriendModel(FriendResponse answer) : this(
        answer.Nickname, answer.LastLoginAt, answer.DisplayableFriendId, answer.Thumbnail, answer.UserLevel, answer.Title, answer.DeckPower,
        answer.HighestDeckPower, answer.IsFriend, answer.SentGoodToday)
    { }
}

/// <summary>
/// A player found by a search, with the status between that player and this one.
/// </summary>
public sealed record SearchFriendModel(
    string DisplayableFriendId, string Nickname, DateTime LastLoginAt, DateTime UserFirstRegisteredAt, string Thumbnail,
    int Level, int Title, int DeckPower, int HighestDeckPower, FriendParamStatusType FriendParamStatus)
{
    /// <summary>
    /// The status is a separate parameter because the answer holds it beside the search result, not
    /// in it.
    /// </summary>
    public SearchFriendModel(SearchFriendResult found, FriendParamStatusType status) : this(
        found.DisplayableFriendId, found.Nickname, found.LastLoginAt, found.UserFirstRegisteredAt, found.Thumbnail,
        found.UserLevel, found.Title, found.DeckPower, found.HighestDeckPower, status)
    { }
}

/// <summary>
/// Like the model of a search, but with IsLiked.
/// </summary>
public sealed record OtherUserInformationModel(
    string DisplayableOtherUserId, string Nickname, DateTime LastLoginAt, DateTime UserFirstRegisteredAt, string Thumbnail,
    int Level, int Title, int DeckPower, int HighestDeckPower, FriendParamStatusType FriendParamStatus, bool IsLiked)
{
    /// <summary>
    /// Here the status is part of the answer, and the level is called Level, not UserLevel.
    /// </summary>
    public OtherUserInformationModel(FetchOtherUserInformationResponse answer) : this(
        answer.DisplayableOtherUserId, answer.Nickname, answer.LastLoginAt, answer.UserFirstRegisteredAt, answer.Thumbnail, answer.Level,
        answer.Title, answer.DeckPower, answer.HighestDeckPower, answer.FriendParamStatus, answer.IsLiked)
    { }
}

/// <summary>One row of a ranking.</summary>
public sealed record RankingUserModel(
    string UserSubId, string Nickname, string Thumbnail, int Level, int Emblem, int DeckPower, int Rank, long Score)
{
    /// <summary>
    /// Serves the general ranking and the one among friends, as both answers have the same rows.
    /// </summary>
    public RankingUserModel(RankingUserResponse answer) : this(
        answer.UserSubId, answer.Nickname, answer.Thumbnail, answer.UserLevel, answer.Emblem, answer.DeckPower, answer.Rank,
        answer.Score)
    { }
}

/// <summary>The player's own place in a ranking.</summary>
public sealed record RankingUserInformationModel(int Rank, long Score, int RankingUserCount);

/// <param name="MigrationCount">How often the id has been used.</param>
/// <param name="MigrationPlatformId">Number of the platform that issued it.</param>
public sealed record MigrateDataModel(int MigrationCount, string MigrationPlatformId, string MigrationId, string MigrationUserSubId);
