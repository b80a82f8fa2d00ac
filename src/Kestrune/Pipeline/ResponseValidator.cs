/*
 * Lets the rest of the chain answer first, then inspects the JSON body for an error code. Code 0
 * passes the response on untouched. For another code, ToException picks the exception type, and
 * for some errors Details decrypts the list of affected items to go with it. The failure is logged
 * before it is thrown.
 */
using System.Globalization;
using System.Text.Json.Nodes;

namespace Kestrune;

/// <summary>Turns an answer with an error code into an exception, before it is read as a result.</summary>
public sealed class ResponseValidator(IKestruneLogger? logger, Encryptor encryptor, WebRequestTracker? tracker = null) : IAsyncDecorator
{
    public async Task<ResponseContext> SendAsync(
        RequestContext context, CancellationToken cancellationToken, Func<RequestContext, CancellationToken, Task<ResponseContext>> next)
    {
        var response = await next(context, cancellationToken);
        // Requires a JSON object, so a body or canned value of another kind fails here, before its
        // result is read.
        var json = response.GetResponseAs<JsonObject>();
        // The fallback "0" lets an answer without an error code count as a success.
        var code = ReadCode(json.Text("_errCode", "0"));
        if (code == 0) return response;
        var text = json.Text("_errMsg");
        logger?.Log("errorMessage: " + text);
        var error = ToException(code, text, json);
        logger?.Log($"KestruneException: {error.Message} , params: {text}");
        throw error;
    }

    /// <summary>
    /// A text that is no whole number, such as "abc", is logged and mapped to UnknownError, so the
    /// caller doesn't get a parsing exception. The invariant culture keeps the result independent
    /// of the device's settings.
    /// </summary>
    long ReadCode(string text)
    {
        if (long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var code)) return code;
        logger?.Error("unreadable error code: " + text);
        return (long)ErrorType.UnknownError;
    }

    KestruneException ToException(long code, string text, JsonObject json)
    {
        var message = $"errorCode: {code}, {text}";
        (string, string)[] Pairs(string first, string second) => Details(json, detail => (detail.Text(first), detail.Text(second)));
        // A JSON null in the list becomes an empty string, so the array keeps its length and
        // order.
        string[] Texts() => Details(json, detail => detail?.ToString() ?? "");
        // The cast keeps the low 32 bits without an overflow exception: 4294967297 would be
        // matched as 1. The exceptions still receive the full code. Pairs and Texts run only in
        // the chosen arm, so an error without a type of its own doesn't decrypt any details; its
        // message gets the last tracked exchange instead.
        return (ErrorType)unchecked((int)code) switch
        {
            ErrorType.AcquireCoinError =>
                new KestruneAcquireFreeCurrencyException(code, message, Pairs("atd", "acdt")),
            ErrorType.ReceiveCoinError =>
                new KestruneReceiveFreeCurrencyException(code, message, Pairs("atd", "rvdt")),
            ErrorType.ReceiveOfferWallRewardDuplicatedError =>
                new KestruneReceiveOfferWallRewardDuplicatedException(code, message, Pairs("acvd", "acvd")),
            ErrorType.ReceiveOfferWallRewardNotRegisteredError =>
                new KestruneReceiveOfferWallRewardNotRegisteredException(code, message, Texts()),
            ErrorType.ReceiveExternalPaymentRewardDuplicatedError =>
                new KestruneReceiveExternalPaymentRewardDuplicatedException(code, message, Pairs("trsc", "trsc")),
            ErrorType.ReceiveExternalPaymentRewardNotRegisteredError =>
                new KestruneReceiveExternalPaymentRewardNotRegisteredException(code, message, Texts()),
            _ => new KestruneException(code, $"errorCode: {code}, massage: {text},lastTrack: {tracker?.ToStringLastTrackSummary()}"),
        };
    }

    /// <summary>
    /// The parameters are an encrypted JSON array. An empty text gives an empty array, since it
    /// could not be parsed as JSON; a JSON value other than an array makes AsArray throw.
    /// </summary>
    T[] Details<T>(JsonObject json, Func<JsonNode?, T> read)
    {
        var text = encryptor.Decrypt(json.Text("_params"));
        return text.Length == 0 ? [] : [.. JsonNode.Parse(text)!.AsArray().Select(read)];
    }
}
