using System.Text.Json.Serialization;

namespace Ostra.InGame.Define.Parameter;

/// <summary>How often a piece enters at the entry points of the group <paramref name="Id"/>.</summary>
public readonly record struct PieceAppearanceWeightParameter(int Id, PieceData PieceData, int Weight);

/// <summary>A cell at which new pieces enter, and the group of weights that chooses them.</summary>
public readonly record struct PieceAppearancePointParameter(
    [property: JsonPropertyName("_x")] int X, [property: JsonPropertyName("_y")] int Y, [property: JsonPropertyName("_id")] int Id);

/// <summary>A number of pieces of one kind, from the data of a stage. Numbers for the same kind are added up, but battles don't use them.</summary>
public readonly record struct FallPieceEffectParameter(PieceData PieceData, int Count);

public readonly record struct FallPieceParameter(PieceData PieceData, int X, int Y);
