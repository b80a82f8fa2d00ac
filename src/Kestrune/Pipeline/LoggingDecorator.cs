using System.Diagnostics;
using System.Globalization;
using System.Text;

namespace Kestrune;

/// <summary>Logs each request and its answer with the time it took.</summary>
public sealed class LoggingDecorator(IKestruneLogger? logger) : IAsyncDecorator
{
    private const string Mask = "***";

    public async Task<ResponseContext> SendAsync(
        RequestContext context, CancellationToken cancellationToken, Func<RequestContext, CancellationToken, Task<ResponseContext>> next)
    {
        if (logger == null)
        {
            return await next(context, cancellationToken);
        }
        var watch = Stopwatch.StartNew();
        var url = context.BasePath + context.Path;
        logger.Log($"<color=cyan>API Request: {url} , formFields: {Render(context.RequestHeaders)} , occurrence time:{Now} </color>");
        try
        {
            var response = await next(context, cancellationToken);
            logger.Log($"<color=lightblue>API Response: {url} , Elapsed: {watch.ElapsedMilliseconds}ms , StatusCode: {response.StatusCode} , occurrence time: {Now} , Response Headers: {Render(response.ResponseHeaders)}</color>");
            if (response.GetRawData() is { } data)
            {
                logger.Log($"<color=lightblue>ResponseData Size: {data.Length} , Data: {Encoding.UTF8.GetString(data)}</color>");
            }
            else
            {
                logger.Warning("Request Failed: response.GetRawData is null");
            }
            return response;
        }
        catch (Exception failure)
        {
            var end = $"Elapsed: {watch.ElapsedMilliseconds}ms, occurrence time: {Now} ";
            logger.Warning(failure switch
            {
                OperationCanceledException => $"Request Canceled /  api : {context.Path}, {end}",
                TimeoutException => $"Request Timeout / api : {context.Path}, {end}",
                TransportException transport =>
                    $"Request {transport.Result}: {context.Path} Code:{transport.ResponseCode} Message:{transport.Message} {end}",
                _ => "Request Failed: " + failure.Message,
            });
            throw;
        }
    }

    private static string Now => DateTime.Now.ToString(CultureInfo.CurrentCulture);

    private static string Render(IEnumerable<KeyValuePair<string, string>> fields) =>
        string.Join(", ", fields.Select(field => $"{{\"{field.Key}\":\"{(IsToken(field.Key) ? Mask : field.Value)}\"}}"));

    private static bool IsToken(string key) => key is RequestParamKey.Tn or RequestParamKey.Lgtn;
}
