using System.Text.Json.Serialization;

namespace Ostra.InGame.Define.Parameter;

/// <summary>A status, such as a chain, that a piece has from the start.</summary>
[JsonDerivedType(typeof(ChainStatusParameter), nameof(ChainStatusParameter))]
public interface IPieceStatusParameter
{
    PieceStatusType Type { get; }
}

public sealed record ChainStatusParameter(int Strength) : IPieceStatusParameter
{
    [JsonIgnore] public PieceStatusType Type => PieceStatusType.Chain;
}
