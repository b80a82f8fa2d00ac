using System.Text.Json.Nodes;

namespace Kestrune;

public sealed record TicketResponse(int TicketId, int TicketCount);

public static class TicketResponseHelper
{
    public static TicketResponse MarshalTicket(JsonNode? json) =>
        new(json.Int(ResponseParamKey.Tcd), json.Int(ResponseParamKey.Am));
}
