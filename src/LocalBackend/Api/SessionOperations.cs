using System.Security.Cryptography;
using System.Text;
using Kestrune;

namespace LocalBackend;

/// <summary>Registration and login: the two operations that come without a session.</summary>
internal static class SessionOperations
{
    private static readonly TimeSpan DeletedAfter = TimeSpan.FromDays(30);

    public static void Register(Town town, Form form, Reply reply)
    {
        var player = town.Players.Register(town.Clock.Now);
        player.Account!.PlatformId = form.Int(RequestParamKey.Rpt);
        player.Account.Language = form.Int(RequestParamKey.Lad);
        player.Account.IsOverSixteen = form.Int(RequestParamKey.Iov) == 1;
        town.Life.Welcome(player, town.Clock.Now);
        town.Players.Save(player);
        reply.Secret(ResponseParamKey.Td, player.Account.UserId).Secret(ResponseParamKey.Lgtn, player.Account.LoginTokens[0]);
    }

    public static void Login(Town town, Form form, Reply reply)
    {
        // The client escapes the login token once more than the form does.
        var loginToken = Uri.UnescapeDataString(form.Plain(RequestParamKey.Lgtn));
        if (FindAccount(town, form.Secret(RequestParamKey.Td), loginToken) is not { Account: { } account } player
            || town.Clock.Now - account.DeletionRequestedAt > DeletedAfter)
        {
            throw new Refusal(ErrorType.LoginTokenError, "unknown user or login token");
        }
        account.Token = PlayerBook.NewToken();
        account.DeletionRequestedAt = null;   // who comes back wants to stay
        player.LastLoginAt = town.Clock.Now;
        town.Players.Save(player);
        reply.Secret(ResponseParamKey.Td, account.UserId).Secret(ResponseParamKey.Tn, account.Token);
    }

    public static Player? FindAccount(Town town, string userId, string loginToken) =>
        town.Players.FindAccount(userId) is { Account: { } account } player && account.LoginTokens.Exists(token => IsSame(token, loginToken)) ? player : null;

    /// <summary>The player whose session this is. Both halves have to fit: a token is no good for another player's id.</summary>
    public static Player Authenticate(Town town, Form form) =>
        town.Players.FindAccount(form.Secret(RequestParamKey.Td)) is { Account: { Token.Length: > 0 } account } player
        && IsSame(account.Token, form.Plain(RequestParamKey.Tn))
            ? player
            : throw new Refusal(ErrorType.TokenError, "the session is over");

    /// <summary>Takes the same time wherever the texts differ.</summary>
    private static bool IsSame(string expected, string given) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(expected), Encoding.UTF8.GetBytes(given));
}
