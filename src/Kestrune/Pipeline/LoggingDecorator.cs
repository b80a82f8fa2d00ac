/*
 * Wraps the rest of the chain to log the start, the end and the duration of a request. It changes
 * neither the request nor the response, and it rethrows failures after logging them, so links
 * before it see the same outcome as without it. Its position matters: it times just the links that
 * come after it.
 */
using System.Diagnostics;
using System.Globalization;

namespace Kestrune;

/// <summary>
/// Logs each request and its answer with the time it took, but without any contents:
/// players send their log to others, and a token in it would give them the account.
/// </summary>
public sealed class LoggingDecorator(IKestruneLogger? logger) : IAsyncDecorator
{
    public async Task<ResponseContext> SendAsync(
        RequestContext context, CancellationToken cancellationToken, Func<RequestContext, CancellationToken, Task<ResponseContext>> next)
    {
        // Without a logger the request goes straight on, and neither the stopwatch nor the log
        // texts are created.
        if (logger is null) return await next(context, cancellationToken);
        var watch = Stopwatch.StartNew();
        var url = context.BasePath + context.Path;
        // Takes the keys alone, so the log shows the names of the form fields and not their
        // values.
        logger.Log($"<color=cyan>API Request: {url} , formFields: {string.Join(", ", context.RequestHeaders.Keys)} , occurrence time:{Now} </color>");
        try
        {
            var response = await next(context, cancellationToken);
            logger.Log($"<color=lightblue>API Response: {url} , Elapsed: {watch.ElapsedMilliseconds}ms , StatusCode: {response.StatusCode} , "
                + $"occurrence time: {Now} , ResponseData Size: {response.GetRawData()?.Length}</color>");
            // GetRawData is also null for a canned answer, which has no bytes. Such an answer is
            // logged here but still returned.
            if (response.GetRawData() is null) logger.Warning("Request Failed: response.GetRawData is null");
            return response;
        }
        catch (Exception failure)
        {
            var end = $"Elapsed: {watch.ElapsedMilliseconds}ms, occurrence time: {Now} ";
            // Cancellation, timeout and transport failures name the path and the elapsed time;
            // other exceptions give just their message.
            logger.Warning(failure switch
            {
                OperationCanceledException => $"Request Canceled /  api : {context.Path}, {end}",
                TimeoutException => $"Request Timeout / api : {context.Path}, {end}",
                TransportException transport =>
                    $"Request {transport.Result}: {context.Path} Code:{transport.ResponseCode} Message:{transport.Message} {end}",
                _ => "Request Failed: " + failure.Message,
            });
            // A bare throw keeps the stack trace and the exception type, on which links further
            // out may depend.
            throw;
        }
    }

    static string Now => DateTime.Now.ToString(CultureInfo.CurrentCulture);
}
