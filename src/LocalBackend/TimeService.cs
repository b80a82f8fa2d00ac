using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace LocalBackend;

/// <summary>Answers with the encrypted time, and whether the service is down for maintenance.</summary>
public sealed class TimeService(BackendSettings settings)
{
    /// <summary>What players read instead of playing during maintenance. Null if there is none.</summary>
    public string? MaintenanceText { get; set; }

    public HttpResponseMessage Answer() => Http.Json(new JsonObject
    {
        ["mn"] = MaintenanceText is null ? "None" : "Normal",
        ["prs"] = MaintenanceText ?? "",
        ["st"] = Encrypt(settings.Time.GetUtcNow().ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture)),
    });

    string Encrypt(string text)
    {
        using var aes = Aes.Create();
        aes.Key = Convert.FromHexString(settings.TimeKeyHex);
        return Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(text), Convert.FromHexString(settings.TimeIvHex)));
    }
}
