namespace Kestrune;

public static class Const
{
    public const string ResponseDateTimeFormat = "yyyy/MM/dd HH:mm:ss";

    /// <summary>HTTP header with the request id, so that the backend carries a repeated request out only once.</summary>
    public const string RequestIdHeader = "Idempotency-Key";

    /// <summary>HTTP header that asks for the answer of an earlier request. If that wasn't carried out, the backend refuses.</summary>
    public const string RecallHeader = "Idempotency-Recall";
}
