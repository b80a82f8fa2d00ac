using System.Security.Cryptography;
using System.Text;
using Kestrune;

namespace LocalBackend;

/// <summary>Registration and login: the two operations that come without a session.</summary>
static class SessionOperations
{
    static readonly TimeSpan DeletionDelay = TimeSpan.FromDays(30);

    public static void Register(BackendData data, Form form, Reply reply)
    {
        DeleteExpiredAccounts(data);
        var userId = Guid.NewGuid().ToString("N");
        var loginToken = PlayerRepository.NewToken();
        CreatePlayer(data, userId, loginToken, account =>
        {
            account.PlatformId = form.Int(RequestParamKey.Rpt);
            account.Language = form.Int(RequestParamKey.Lad);
            account.IsOverSixteen = form.Int(RequestParamKey.Iov) == 1;
        });
        reply.Secret(ResponseParamKey.Td, userId).Secret(ResponseParamKey.Lgtn, loginToken);
    }

    static Player CreatePlayer(BackendData data, string userId, string loginToken, Action<Account> setUp)
    {
        var player = data.Players.Register(data.Clock.Now, userId, loginToken);
        setUp(player.Account!);
        data.State.InTransaction(() =>
        {
            data.Simulation.SendFirstRequests(player, data.Clock.Now);
            data.Players.Save(player);
        }, isDurable: true);
        return player;
    }

    public static void Login(BackendData data, Form form, Reply reply)
    {
        // The client escapes the login token once more than the form does.
        var loginToken = Uri.UnescapeDataString(form.Plain(RequestParamKey.Lgtn));
        var userId = form.Secret(RequestParamKey.Td);
        DeleteExpiredAccounts(data);
        var known = FindAccount(data, userId, loginToken);
        if (known is null && CanBeRestored(data, userId)) known = CreatePlayer(data, userId, loginToken, _ => { });
        if (known is not { Account: { } account } player) throw new RefusedException(ErrorType.LoginTokenError, "unknown user or login token");
        account.Token = PlayerRepository.NewToken();
        account.DeletionRequestedAt = null;   // a login cancels the deletion
        account.LoginTokens.RemoveRange(0, account.LoginTokens.IndexOf(PlayerRepository.Hash(loginToken)));
        player.LastLoginAt = data.Clock.Now;
        data.Players.Save(player);
        reply.Secret(ResponseParamKey.Td, account.UserId).Secret(ResponseParamKey.Tn, account.Token);
    }

    /// <summary>
    /// Deletes accounts 30 days after their players asked for it, unless they have logged in
    /// since. Only the user id is kept, so that a login doesn't create the account again.
    /// </summary>
    static void DeleteExpiredAccounts(BackendData data)
    {
        var gone = data.Players.All.Where(player => data.Clock.Now - player.Account?.DeletionRequestedAt > DeletionDelay).ToArray();
        if (gone.Length == 0) return;
        data.State.InTransaction(() =>
        {
            foreach (var player in gone)
            {
                data.Forget(player);
                data.State.Put(DeletedAccountKey(player.Account!.UserId), data.Clock.Now);
            }
        });
        data.State.Compact();
    }

    /// <summary>
    /// Whether to create the account again: the embedded backend's file can get lost while the player's own database survives.
    /// </summary>
    static bool CanBeRestored(BackendData data, string userId)
    {
        if (!data.Settings.RestoresLostAccounts || !Guid.TryParseExact(userId, "N", out _)) return false;
        return data.Players.FindAccount(userId) is null && data.State.Load<DateTime>(DeletedAccountKey(userId)) is [];
    }

    static string DeletedAccountKey(string userId) => $"gone/{userId}/";

    public static Player? FindAccount(BackendData data, string userId, string loginToken)
    {
        if (data.Players.FindAccount(userId) is not { Account: { } account } player) return null;
        return account.LoginTokens.Contains(PlayerRepository.Hash(loginToken)) ? player : null;
    }

    /// <summary>Returns the player whose session this is. User id and token must belong together: a token is no good with another player's id.</summary>
    public static Player Authenticate(BackendData data, Form form)
    {
        var player = data.Players.FindAccount(form.Secret(RequestParamKey.Td));
        if (player is { Account.Token: { Length: > 0 } token } && IsSame(token, form.Plain(RequestParamKey.Tn))) return player;
        throw new RefusedException(ErrorType.TokenError, "the session is over");
    }

    /// <summary>Compares in constant time, so that response times tell an attacker nothing about the token.</summary>
    static bool IsSame(string expected, string given) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(expected), Encoding.UTF8.GetBytes(given));
}
