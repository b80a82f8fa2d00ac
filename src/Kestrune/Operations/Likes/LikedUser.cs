using System.Text.Json.Nodes;

namespace Kestrune;

/// <summary>A like received, and the player who sent it.</summary>
public sealed record LikedUser(string TableId, UserResponse User)
{
    public static LikedUser Read(JsonNode? json) => new(json.Text(ResponseParamKey.Tugd), UserResponse.Read(json));
}
