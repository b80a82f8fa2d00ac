using System.Net;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace LocalBackend;

/// <summary>
/// Simulates the platform's store, without any real money. As with a real one, the game names a product and gets a receipt, while
/// gems and tickets are added to the account without the game's doing. A transaction counts once, however often it is sent.
/// </summary>
public sealed class StoreService(GameService game, ProductList products)
{
    public HttpResponseMessage Answer(string body)
    {
        try
        {
            var purchase = JsonSerializer.Deserialize<Purchase>(body, JsonSerializerOptions.Web)!;
            if (purchase.IsRecall)
            {
                return Http.Status(game.IsDelivered(purchase.UserId, purchase.LoginToken, purchase.TransactionId) switch
                {
                    true => HttpStatusCode.OK,
                    false => HttpStatusCode.NotFound,
                    null => HttpStatusCode.Forbidden,
                });
            }
            if (products.Find(purchase.ProductId) is not { } contents || purchase.TransactionId.Length is 0 or > 100)
                return Http.Status(HttpStatusCode.NotFound);
            return game.Deliver(purchase.UserId, purchase.LoginToken, purchase.TransactionId, contents)
                ? Http.Json(new JsonObject { ["transactionId"] = purchase.TransactionId, ["productId"] = purchase.ProductId })
                : Http.Status(HttpStatusCode.Forbidden);
        }
        catch (JsonException)
        {
            return Http.Status(HttpStatusCode.BadRequest);
        }
    }

    sealed record Purchase(string UserId, string LoginToken, string ProductId, string TransactionId, bool IsRecall = false);
}
