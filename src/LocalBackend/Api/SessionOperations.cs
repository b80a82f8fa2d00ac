using System.Security.Cryptography;
using System.Text;
using Kestrune;

namespace LocalBackend;

/// <summary>Registration and login: the two operations that come without a session.</summary>
static class SessionOperations
{
    static readonly TimeSpan DeletedAfter = TimeSpan.FromDays(30);

    public static void Register(Town town, Form form, Reply reply)
    {
        ForgetDeleted(town);
        var userId = Guid.NewGuid().ToString("N");
        var loginToken = PlayerBook.NewToken();
        CreatePlayer(town, userId, loginToken, account =>
        {
            account.PlatformId = form.Int(RequestParamKey.Rpt);
            account.Language = form.Int(RequestParamKey.Lad);
            account.IsOverSixteen = form.Int(RequestParamKey.Iov) == 1;
        });
        reply.Secret(ResponseParamKey.Td, userId).Secret(ResponseParamKey.Lgtn, loginToken);
    }

    static Player CreatePlayer(Town town, string userId, string loginToken, Action<Account> describe)
    {
        var player = town.Players.Register(town.Clock.Now, userId, loginToken);
        describe(player.Account!);
        town.State.InTransaction(() =>
        {
            town.Life.Welcome(player, town.Clock.Now);
            town.Players.Save(player);
        }, isLasting: true);
        return player;
    }

    public static void Login(Town town, Form form, Reply reply)
    {
        // The client escapes the login token once more than the form does.
        var loginToken = Uri.UnescapeDataString(form.Plain(RequestParamKey.Lgtn));
        var userId = form.Secret(RequestParamKey.Td);
        ForgetDeleted(town);
        var known = FindAccount(town, userId, loginToken);
        if (known is null && IsLost(town, userId)) known = CreatePlayer(town, userId, loginToken, _ => { });
        if (known is not { Account: { } account } player) throw new RefusedException(ErrorType.LoginTokenError, "unknown user or login token");
        account.Token = PlayerBook.NewToken();
        account.DeletionRequestedAt = null;   // a login cancels the deletion
        account.LoginTokens.RemoveRange(0, account.LoginTokens.IndexOf(PlayerBook.Hash(loginToken)));
        player.LastLoginAt = town.Clock.Now;
        town.Players.Save(player);
        reply.Secret(ResponseParamKey.Td, account.UserId).Secret(ResponseParamKey.Tn, account.Token);
    }

    /// <summary>
    /// Deletes accounts 30 days after their players asked for it, unless they have logged in
    /// since. Only the user id is kept, so that a login doesn't create the account again.
    /// </summary>
    static void ForgetDeleted(Town town)
    {
        var gone = town.Players.All.Where(player => town.Clock.Now - player.Account?.DeletionRequestedAt > DeletedAfter).ToArray();
        if (gone.Length == 0) return;
        town.State.InTransaction(() =>
        {
            foreach (var player in gone)
            {
                town.Forget(player);
                town.State.Put(GoneKey(player.Account!.UserId), town.Clock.Now);
            }
        });
        town.State.Compact();
    }

    /// <summary>
    /// Whether to create the account again: the embedded backend's file can get lost while the player's own database survives.
    /// </summary>
    static bool IsLost(Town town, string userId)
    {
        if (!town.Settings.RestoresLostAccounts || !Guid.TryParseExact(userId, "N", out _)) return false;
        return town.Players.FindAccount(userId) is null && town.State.Load<DateTime>(GoneKey(userId)) is [];
    }

    static string GoneKey(string userId) => $"gone/{userId}/";

    public static Player? FindAccount(Town town, string userId, string loginToken)
    {
        if (town.Players.FindAccount(userId) is not { Account: { } account } player) return null;
        return account.LoginTokens.Contains(PlayerBook.Hash(loginToken)) ? player : null;
    }

    /// <summary>Returns the player whose session this is. User id and token must belong together: a token is no good with another player's id.</summary>
    public static Player Authenticate(Town town, Form form)
    {
        var player = town.Players.FindAccount(form.Secret(RequestParamKey.Td));
        if (player is { Account.Token: { Length: > 0 } token } && IsSame(token, form.Plain(RequestParamKey.Tn))) return player;
        throw new RefusedException(ErrorType.TokenError, "the session is over");
    }

    /// <summary>Compares in constant time, so that response times tell an attacker nothing about the token.</summary>
    static bool IsSame(string expected, string given) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(expected), Encoding.UTF8.GetBytes(given));
}
