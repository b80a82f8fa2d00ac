/*
 * Fetches the server's time with a POST without form fields and turns the JSON answer into a
 * ServerTimeApiResult. FetchAsync gets the text and passes it to ParseResponse, which reads the
 * maintenance state and decrypts the time. The reason in ServerTimeApiException tells whether the
 * request or the reading failed.
 */
using System.Globalization;
using System.Text.Json;
using SharedOutGame.Common;

namespace SharedOutGame.Tallis;

/// <param name="ServerTime">UTC plus the offset of the settings.</param>
public sealed record ServerTimeApiResult(MaintenanceType MaintenanceType, string MaintenanceWording, DateTime ServerTime);

/// <summary>Asks for the server's time and whether the service is in maintenance.</summary>
public sealed class ServerTimeApiClient(ServerTimeApiSettings settings, TallisSettings gate, IOutGameLogger? logger, ITallisAdapter adapter)
{
    readonly ServerTimeDecryptor _decryptor = new(settings);

    public async Task<ServerTimeApiResult> FetchAsync(CancellationToken cancellation)
    {
        var retry = gate.RetrySettings;
        var request = new RetryingHttpRequest(
            settings.Url, retry.TimeoutMilliseconds, retry.RetryCount, retry.RetryIntervalMilliseconds, null, logger, gate.Http);
        string text;
        try
        {
            // Timeouts arrive as TimeoutException once the retries are used up, so an
            // OperationCanceledException here is the caller's own and passes unwrapped.
            text = await request.PostText(cancellation);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            throw new ServerTimeApiException("NTP取得に失敗 (no server time)", failure, adapter, ServerTimeApiFailReason.FalPostText);
        }
        return ParseResponse(text);
    }

    public ServerTimeApiResult ParseResponse(string text)
    {
        try
        {
            using var json = JsonDocument.Parse(text);
            // A missing member reads as empty text. Numbers and strings both work, as ToString
            // gives 1 for either.
            string Member(string key) => json.RootElement.TryGetProperty(key, out var value) ? value.ToString() : "";
            // Names and numbers both parse: Release and 2 give Release. TryParse also accepts
            // undefined numbers such as 7, which IsDefined turns into None, like missing or
            // unknown text.
            var type = Enum.TryParse<MaintenanceType>(Member(settings.MaintenanceTypeKey), out var known) && Enum.IsDefined(known) ? known
                : MaintenanceType.None;
            var wording = Member(settings.MaintenanceWordingKey);
            var seconds = long.Parse(_decryptor.Decrypt(Member(settings.ServerTimeKey)), NumberStyles.AllowLeadingSign,
                CultureInfo.InvariantCulture);
            // With 86400 seconds and an offset of 9 hours, this gives 9:00 on 2 January 1970.
            var serverTime = new DateTime(1970, 1, 1).AddSeconds(seconds) + settings.TimeOffset;
            logger?.Info($"[Tallis] ntp 成功 Offsetted UTC : {serverTime} ,MaintenanceType:{type} MaintenanceWording:{wording}");
            return new(type, wording, serverTime);
        }
        catch (Exception failure)
        {
            throw new ServerTimeApiException("NTPのjsonParseに失敗, json :" + text + " (unreadable server time)", failure, adapter,
                ServerTimeApiFailReason.FailParseResponse);
        }
    }
}
