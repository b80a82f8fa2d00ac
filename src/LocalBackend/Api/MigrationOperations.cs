using System.Security.Cryptography;
using Kestrune;

namespace LocalBackend;

/// <summary>
/// Moves an account to another device: an id is issued, looked up and used once.
/// The device that has used it can repeat that, in case it didn't get the answer.
/// </summary>
static class MigrationOperations
{
    const string IdAlphabet = "abcdefghjkmnpqrstuvwxyz23456789";   // none that look alike on paper
    const int IdLength = 12;
    public const string KeyPrefix = "migration/";

    public static readonly Operation[] All =
    [
        new("/api/mrg", Issue, WriteIssuedId, IsDurable: true),
        new("/api/mad", Respond: WriteKnownPlayer),
        new("/api/mmg", TakeOver, WriteMovedAccount, IsDurable: true),
    ];

    public sealed record Migration(string Id, string PlayerId, int PlatformId, int Uses, DateTime IssuedAt, string TakenBy = "");

    static void Issue(Exchange exchange)
    {
        var platform = exchange.Form.BoundInt(RequestParamKey.Mpt, exchange.Account.Token);
        var migration = new Migration(RandomNumberGenerator.GetString(IdAlphabet, IdLength), exchange.Player.Id, platform, 0, exchange.Now);
        exchange.Data.State.Put(Key(migration.Id), migration);
        exchange.Data.State.Put(LatestKey(exchange.Player), migration.Id);
    }

    static void WriteIssuedId(Exchange exchange) => exchange.Reply.Bound(
        ResponseParamKey.Rd, exchange.Account.Token, exchange.Data.State.Load<string>(LatestKey(exchange.Player)).Single());

    static void WriteKnownPlayer(Exchange exchange)
    {
        var migration = Find(exchange);
        var token = exchange.Account.Token;
        exchange.Reply
            .Bound(ResponseParamKey.Rd, token, migration.Id)
            .Bound(ResponseParamKey.Mtd, token, migration.PlayerId)
            .Bound(ResponseParamKey.Mpt, token, migration.PlatformId)
            .Bound(ResponseParamKey.Mgc, token, IsTakenBy(exchange, migration) ? 0 : migration.Uses);
    }

    static void TakeOver(Exchange exchange)
    {
        var migration = Find(exchange);
        var playerId = exchange.Form.Bound(RequestParamKey.Miu, exchange.Account.Token);
        if (playerId != migration.PlayerId || exchange.Data.Players.Find(playerId) is not { Account: { } account } player)
            throw new RefusedException(ErrorType.MigrationInputUserError, "the id belongs to somebody else");
        if (IsTakenBy(exchange, migration)) return;
        if (migration.Uses > 0 || player == exchange.Player) throw new RefusedException(ErrorType.MigrationValidateError, "the id has been used");
        exchange.Data.State.Put(Key(migration.Id), migration with { Uses = migration.Uses + 1, TakenBy = exchange.Player.Id });
        // The device goes on logging in with its own token, and from now on that leads to the account it took over.
        account.LoginTokens.AddRange(exchange.Account.LoginTokens);
        account.Token = PlayerRepository.NewToken();
        account.DeletionRequestedAt = null;
        exchange.Data.Players.Save(player);
    }

    static void WriteMovedAccount(Exchange exchange)
    {
        var migration = Find(exchange);
        if (!IsTakenBy(exchange, migration)) throw new RefusedException(ErrorType.MigrationValidateError, "the id has been used");
        var account = exchange.Data.Players.Find(migration.PlayerId)!.Account!;
        exchange.Reply.Secret(ResponseParamKey.Td, account.UserId).Secret(ResponseParamKey.Tn, account.Token);
    }

    /// <summary>Whether this device has used the id, and the account hasn't moved on to yet another device since.</summary>
    static bool IsTakenBy(Exchange exchange, Migration migration)
    {
        if (migration.TakenBy != exchange.Player.Id) return false;
        if (exchange.Data.Players.Find(migration.PlayerId)?.Account is not { } account) return false;
        return account.LoginTokens.Intersect(exchange.Account.LoginTokens).Any();
    }

    static Migration Find(Exchange exchange)
    {
        var id = exchange.Form.Bound(RequestParamKey.Rd, exchange.Account.Token);
        if (id.Length == IdLength && exchange.Data.State.Load<Migration>(Key(id)) is [var migration]) return migration;
        throw new RefusedException(ErrorType.MigrationNotFoundError, "there is no such id");
    }

    static string Key(string id) => $"{KeyPrefix}{id}/";

    static string LatestKey(Player player) => $"migration-of/{player.Id}/";
}
