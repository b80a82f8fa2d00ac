namespace Kestrune;

public static class Const
{
    public const string ResponseDateTimeFormat = "yyyy/MM/dd HH:mm:ss";

    /// <summary>HTTP header that names a request, so that the backend books a repeated one once.</summary>
    public const string RequestIdHeader = "Idempotency-Key";

    /// <summary>With it a request is answered if it was carried out before, and refused if it wasn't.</summary>
    public const string RecallHeader = "Idempotency-Recall";
}
