using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Kestrune;

namespace LocalBackend;

/// <summary>Answers the operations of the game's client.</summary>
public sealed class GameService(BackendData data)
{
    readonly Lock _lock = new();
    readonly Encryptor _cipher = new(data.Settings.IvLength, data.Settings.ServerKey);
    readonly Dictionary<string, Operation> _operations = new[]
    {
        AccountOperations.All, FriendOperations.All, LikeOperations.All, RankingOperations.All,
        CurrencyOperations.All, GrantOperations.All, MigrationOperations.All, LogOperations.All,
    }.SelectMany(operations => operations).ToDictionary(operation => operation.Path);

    /// <summary>The latest registration, so that a client that didn't get the answer can ask again: nothing else leads to the new account.</summary>
    (string? RequestId, byte[] Answer) _registration;

    /// <param name="requestId">Identifies the request. If it is repeated, it is answered, but not carried out again.</param>
    /// <param name="isRecall">Whether the client only asks for the answer of an earlier request. If that wasn't carried out, it is refused.</param>
    /// <returns>The answer, or null if there is no such path.</returns>
    public byte[]? Answer(string path, string body, string? requestId, bool isRecall = false)
    {
        var reply = new Reply(_cipher);
        try
        {
            var form = new Form(body, _cipher);
            lock (_lock)   // one after another: every operation reads and changes the same data
            {
                switch (path)
                {
                    case "/api/rgt":
                        if (requestId is null || requestId != _registration.RequestId)
                        {
                            SessionOperations.Register(data, form, reply);
                            _registration = (requestId, reply.ToJson());
                        }
                        return _registration.Answer;
                    case "/api/lgn":
                        SessionOperations.Login(data, form, reply);
                        break;
                    default:
                        if (!_operations.TryGetValue(path, out var operation)) return null;
                        Run(operation, form, reply, requestId, body, isRecall);
                        break;
                }
            }
            return reply.ToJson();
        }
        catch (RefusedException refusal)
        {
            return Error(refusal.Error, refusal.Message, refusal.Details);
        }
        catch (Exception failure)
        {
            // Log the reason for the operator of the backend. The client only learns that the request has failed.
            data.Log.Add(data.Clock.Now, "-", "backend_error", [path, failure.ToString()]);
            return Error(ErrorType.InternalServerErrorNoMessage, "", "");
        }
    }

    byte[] Error(ErrorType error, string message, string details) => JsonSerializer.SerializeToUtf8Bytes(new
    {
        _errCode = (int)error,
        _errMsg = message,
        _params = _cipher.Encrypt(details),
    });

    /// <summary>Runs the function while no request can change the backend's data.</summary>
    public T Locked<T>(Func<T> work)
    {
        lock (_lock)
        {
            return work();
        }
    }

    /// <summary>Adds a purchase to the account, once for each transaction.</summary>
    /// <returns>False when the credentials are wrong.</returns>
    public bool Deliver(string userId, string loginToken, string transactionId, ProductContents contents)
    {
        lock (_lock)
        {
            if (SessionOperations.FindAccount(data, userId, loginToken) is not { Account: { } account } player) return false;
            data.State.InTransaction(() =>
            {
                if (account.Transactions.Add(transactionId))
                {
                    account.Purse.AddPaid(contents.PaidGems);
                    account.Purse.Add(contents.FreeGems, ticketId: 0);
                    foreach (var (ticketId, amount) in contents.Tickets) account.Purse.Add(amount, ticketId);
                    data.Players.Save(player);
                }
            }, isDurable: true);
            return true;
        }
    }

    /// <returns>Null if the credentials are wrong.</returns>
    public bool? IsDelivered(string userId, string loginToken, string transactionId)
    {
        lock (_lock)
        {
            return SessionOperations.FindAccount(data, userId, loginToken)?.Account?.Transactions.Contains(transactionId);
        }
    }

    void Run(Operation operation, Form form, Reply reply, string? requestId, string body, bool isRecall)
    {
        var player = SessionOperations.Authenticate(data, form);
        reply.Secret(ResponseParamKey.Td, player.Account!.UserId).Secret(ResponseParamKey.Tn, player.Account.Token);
        var exchange = new Exchange(data, player, form, reply, data.Clock.Now);
        if (operation.Change is not null)
            data.State.InTransaction(() => Change(operation, exchange, requestId, body, isRecall), operation.IsDurable);
        operation.Respond?.Invoke(exchange);
    }

    void Change(Operation operation, Exchange exchange, string? requestId, string body, bool isRecall)
    {
        string? request = null;
        // The same id at another path is another request, unless it is a payment.
        if (requestId is not null && !operation.CountsAgain) request = operation.IsPayment ? requestId : $"{operation.Path} {requestId}";
        // Each request is encrypted with a new random vector, so an identical one is a replay: it was recorded on the way and sent again.
        var text = Convert.ToBase64String(SHA256.HashData(Encoding.UTF8.GetBytes(operation.Path + body)));
        if (exchange.Account.HasDone(request, operation.IsPayment) || exchange.Account.HasDone(text)) return;
        if (isRecall) throw new RefusedException(ErrorType.SpendCoinError, "this request was never carried out");
        operation.Change!(exchange);
        exchange.Account.MarkDone(request, operation.IsPayment);
        exchange.Account.MarkDone(text);
        data.Players.Save(exchange.Player);
    }
}
