namespace Kestrune;

public static class Const
{
    public const string ResponseDateTimeFormat = "yyyy/MM/dd HH:mm:ss";

    /// <summary>HTTP header that names a request, so that the backend books a repeated one once.</summary>
    public const string RequestIdHeader = "Idempotency-Key";
}
