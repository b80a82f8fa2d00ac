/*
 * Serves the endpoints for a player's own account and for the page of another player. Each entry
 * of All ties an endpoint to a step that changes the account, a step that writes the answer, or
 * both, and these steps share nothing but the Exchange they are given. WriteAccount answers the
 * reading of the account as well as the profile update, so the client gets the same set of fields
 * from both. WritePurse is also the answer of the currency endpoints. Profiles are replaced as a
 * whole, and values outside their range are refused instead of being cut to fit.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Kestrune;

namespace LocalBackend;

static class AccountOperations
{
    const int MaxLevel = 1_000;
    const int MaxPower = 1_000_000_000;
    /// <summary>
    /// Limits the thumbnail text as well as the name, counted in UTF-16 units: an emoji outside the
    /// basic plane takes two of the 40.
    /// </summary>
    const int MaxNameLength = 40;

    public static readonly Operation[] All =
    [
        new("/api/gtu", Respond: WriteAccount),
        new("/api/stu", UpdateProfile, WriteAccount),
        new("/api/cglad", exchange => exchange.Account.Language = exchange.Form.Int(RequestParamKey.Lad)),
        new("/api/udrq", exchange => exchange.Account.DeletionRequestedAt = exchange.Now, CountsAgain: true),
        new("/api/gto", Respond: WriteOtherPlayer),
    ];

    /// <summary>
    /// Passes the user id along with both balances, while tickets go out as a list with one object
    /// per ticket id. Ids with a count of 0 aren't filtered out here.
    /// </summary>
    public static void WritePurse(Exchange exchange)
    {
        var account = exchange.Account;
        var purse = exchange.Account.Purse;
        exchange.Reply
            .Bound(ResponseParamKey.Cn, account.UserId, purse.Paid)
            .Bound(ResponseParamKey.Fcn, account.UserId, purse.Free)
            .List(ResponseParamKey.Tcn, purse.Tickets.Select(ticket => new JsonObject
            {
                [ResponseParamKey.Tcd] = ticket.Key,
                [ResponseParamKey.Am] = ticket.Value,
            }));
    }

    static void WriteAccount(Exchange exchange)
    {
        var data = exchange.Data;
        var player = exchange.Player;
        var account = exchange.Account;
        // This must come before the reads below, so that purse, likes, friends and grants are all
        // written as they stand after catching up.
        data.Simulation.CatchUp(player, exchange.Now);
        WritePurse(exchange);
        var profile = player.Profile;
        // Only bonds of kind Friends enter the friend count; open requests don't. The three grant
        // lists are told apart by kind, and each has its own key for the grant's id.
        exchange.Reply
            .Plain(ResponseParamKey.Usid, player.Id)
            .Secret(ResponseParamKey.Ncn, profile.Nickname)
            .Secret(ResponseParamKey.Lgt, player.LastLoginAt)
            .Secret(ResponseParamKey.Gst, player.RegisteredAt)
            .Secret(ResponseParamKey.Thb, profile.Thumbnail)
            .Secret(ResponseParamKey.Lv, profile.Level)
            .Secret(ResponseParamKey.Elm, profile.Title)
            .Secret(ResponseParamKey.Dcp, profile.DeckPower)
            .Secret(ResponseParamKey.Trp, profile.HighestDeckPower)
            .Secret(ResponseParamKey.Gdc, player.LikeCount)
            .Secret(ResponseParamKey.Frc, account.Bonds.Values.Count(bond => bond.Kind == BondKind.Friends))
            .Secret(ResponseParamKey.Frl, data.Settings.FriendLimit)
            .List(ResponseParamKey.Cpsl, UnclaimedGrants(exchange, GrantKind.Compensation, ResponseParamKey.Cmpsd))
            .List(ResponseParamKey.Rowrdl, UnclaimedGrants(exchange, GrantKind.OfferWall, ResponseParamKey.Acvd))
            .List(ResponseParamKey.Otspl, UnclaimedGrants(exchange, GrantKind.ExternalPayment, ResponseParamKey.Trsc));
    }

    /// <summary>
    /// The query runs when the reply enumerates it. External payments need another shape than the
    /// other two kinds, as they carry a price and a nested list of goods.
    /// </summary>
    static IEnumerable<JsonNode> UnclaimedGrants(Exchange exchange, GrantKind kind, string idKey) => exchange.Account.Grants
        .Where(grant => grant.Kind == kind && IsClaimable(grant, exchange.Now))
        .Select(grant => kind == GrantKind.ExternalPayment ? PurchaseToJson(grant, idKey) : GiftToJson(grant, idKey));

    /// <summary>
    /// Both ends are included: a grant can be claimed at exactly Start and at exactly End, but not
    /// a tick later.
    /// </summary>
    static bool IsClaimable(Grant grant, DateTime now) => grant.ClaimedAt is null && grant.Start <= now && now <= grant.End;

    /// <summary>
    /// A grant holds one item, so the list of goods has exactly one element here. Start is written
    /// in the format of GameClock, unlike the dates of a gift.
    /// </summary>
    static JsonObject PurchaseToJson(Grant grant, string idKey) => new()
    {
        [idKey] = grant.Id,
        [ResponseParamKey.Prc] = grant.Price,
        [ResponseParamKey.Pcdt] = GameClock.Text(grant.Start),
        [ResponseParamKey.Opdl] = new JsonArray(new JsonObject
        {
            [ResponseParamKey.Opd] = grant.ItemId,
            [ResponseParamKey.Am] = grant.ItemAmount,
            [ResponseParamKey.Lce] = grant.Message,
        }),
    };

    /// <summary>
    /// The dates go through StoredText, which writes no leading zeros for month, day and hour:
    /// month 3 and day 5 become 3-5, not 03-05.
    /// </summary>
    static JsonObject GiftToJson(Grant grant, string idKey) => new()
    {
        [idKey] = grant.Id,
        [ResponseParamKey.Dscm] = grant.Message,
        [ResponseParamKey.Itp] = grant.ItemType,
        [ResponseParamKey.Itd] = grant.ItemId,
        [ResponseParamKey.Itv] = grant.ItemAmount,
        [ResponseParamKey.Vtd] = grant.ValidateId,
        [ResponseParamKey.Stdt] = StoredText(grant.Start),
        [ResponseParamKey.Eddt] = StoredText(grant.End),
        [ResponseParamKey.Vis] = "1.0.0",
        [ResponseParamKey.Via] = "1.0.0",
    };

    /// <summary>Formats a date as in master data: the client compares both with the same code.</summary>
    static string StoredText(DateTime date) => date.ToString("yyyy-M-d H:mm:ss", CultureInfo.InvariantCulture);

    static void UpdateProfile(Exchange exchange)
    {
        var form = exchange.Form;
        // Forbidden characters are dropped before the length is checked, so only what is kept
        // counts: 45 characters of which 6 are dropped leave 39 and pass.
        var name = string.Concat(form.Secret(RequestParamKey.Ncn).Where(IsAllowedInName));
        var thumbnail = form.Secret(RequestParamKey.Thb);
        if (name.Length > MaxNameLength) throw OutOfRange(RequestParamKey.Ncn);
        if (thumbnail.Length > MaxNameLength) throw OutOfRange(RequestParamKey.Thb);
        // The arguments are evaluated before the assignment, so a value out of range throws while
        // the old profile is still whole. For the same reason the last argument can still read the
        // old IsRoomEdited: once true, it stays true even if the form sends 0.
        exchange.Player.Profile = new Profile(name, thumbnail,
            Checked(RequestParamKey.Lv, MaxLevel),
            Checked(RequestParamKey.Elm, int.MaxValue),
            Checked(RequestParamKey.Dcp, MaxPower),
            Checked(RequestParamKey.Trp, MaxPower),
            Checked(RequestParamKey.Rmp, MaxPower),
            Checked(RequestParamKey.Bpd, MaxPower),
            // A player who has once edited a room always has one to visit.
            form.Int(RequestParamKey.Ire) == 1 || exchange.Player.Profile.IsRoomEdited);
        exchange.Account.CreditAgeLimitType = form.Int(RequestParamKey.Clt);

        // Accepts 0 up to and including the given maximum: level 1000 passes, 1001 is refused.
        // Text that isn't a number has already been refused by Form.Int with another error type.
        int Checked(string key, int most)
        {
            var value = form.Int(key);
            return value >= 0 && value <= most ? value : throw OutOfRange(key);
        }
    }

    static bool IsAllowedInName(char letter)
    {
        // Other players' screens would treat < and > as markup.
        if (letter is '<' or '>') return false;
        // Line breaks and invisible format characters, such as a zero-width space or a change of
        // writing direction, could make a name look like another one or disturb the text around
        // it. The test sees single UTF-16 units, so the halves of an emoji pass, but the joiner
        // inside a combined emoji is dropped and its parts stand alone.
        return !char.IsControl(letter) && char.GetUnicodeCategory(letter) != UnicodeCategory.Format;
    }

    static RefusedException OutOfRange(string key) => new(ErrorType.MasterValidationError, $"{key} is out of range");

    /// <summary>
    /// An unknown id isn't refused: the answer then has the profile of a newcomer and the Unix
    /// epoch for both dates. The id is sent back as it was asked for, and StatusOf is called even
    /// when no player was found.
    /// </summary>
    static void WriteOtherPlayer(Exchange exchange)
    {
        var id = exchange.Form.Secret(RequestParamKey.Gtod);
        var other = exchange.Data.Players.Find(id);
        var profile = other?.Profile ?? Profile.Newcomer;
        exchange.Reply
            .Secret(ResponseParamKey.Gtod, id)
            .Secret(ResponseParamKey.Ncn, profile.Nickname)
            .Secret(ResponseParamKey.Lgt, other is null ? DateTime.UnixEpoch : PlayerRelations.LastSeen(other, exchange.Now))
            .Secret(ResponseParamKey.Gst, other?.RegisteredAt ?? DateTime.UnixEpoch)
            .Secret(ResponseParamKey.Thb, profile.Thumbnail)
            .Secret(ResponseParamKey.Lv, profile.Level)
            .Secret(ResponseParamKey.Elm, profile.Title)
            .Secret(ResponseParamKey.Dcp, profile.DeckPower)
            .Secret(ResponseParamKey.Trp, profile.HighestDeckPower)
            .Secret(ResponseParamKey.Fsr, (int)PlayerRelations.StatusOf(exchange, other))
            .Secret(ResponseParamKey.Igd, PlayerRelations.HasLikedToday(exchange, id));
    }
}
