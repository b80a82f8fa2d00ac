namespace Kestrune;

/// <summary>Writes the list of bought goods in the form in which it is sent.</summary>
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
