using System.Text.Json;
using System.Text.Json.Serialization;

namespace Ostra.InGame.Define.Parameter;

/// <summary>The asset that holds one stage's board.</summary>
public sealed class StageParameterObject
{
    static readonly JsonSerializerOptions Options = new()
    {
        AllowOutOfOrderMetadataProperties = true,
        Converters = { new JsonStringEnumConverter() },
    };

    public StageParameter Stage { get; init; } = StageParameter.None;

    public static StageParameterObject Read(ReadOnlySpan<byte> json) =>
        JsonSerializer.Deserialize<StageParameterObject>(json, Options) ?? new();
}
