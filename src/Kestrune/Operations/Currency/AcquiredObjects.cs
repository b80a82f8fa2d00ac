namespace Kestrune;

/// <summary>What a spending bought, as it travels.</summary>
static class AcquiredObjects
{
    public static string Marshal(IEnumerable<(string ObjectId, int Amount)>? objects) => JsonPayload.Of(objects, (json, acquired) =>
    {
        json.WriteStartObject();
        json.WriteString("itd", acquired.ObjectId);
        json.WriteNumber("am", acquired.Amount);
        json.WriteEndObject();
    });
}
