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

    /// <exception cref="InvalidDataException">The JSON is not a valid stage.</exception>
    public static StageParameterObject Read(ReadOnlySpan<byte> json)
    {
        try
        {
            return JsonSerializer.Deserialize<StageParameterObject>(json, Options) ?? throw new InvalidDataException("empty");
        }
        catch (JsonException error)
        {
            throw new InvalidDataException(error.Message, error);
        }
    }
}
