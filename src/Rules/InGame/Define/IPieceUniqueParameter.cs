using System.Text.Json.Serialization;

namespace Ostra.InGame.Define.Parameter;

/// <summary>The strength of a trap piece: the number of hits that it takes.</summary>
[JsonDerivedType(typeof(TrapDrumParameter), nameof(TrapDrumParameter))]
[JsonDerivedType(typeof(TrapWoodenBoxParameter), nameof(TrapWoodenBoxParameter))]
[JsonDerivedType(typeof(TrapLargeDrumParameter), nameof(TrapLargeDrumParameter))]
[JsonDerivedType(typeof(TrapTaiyakiMakerParameter), nameof(TrapTaiyakiMakerParameter))]
[JsonDerivedType(typeof(TrapSmokeParameter), nameof(TrapSmokeParameter))]
public interface IPieceUniqueParameter
{
    int Strength { get; }
}

public sealed record TrapDrumParameter(int Strength) : IPieceUniqueParameter;
public sealed record TrapWoodenBoxParameter(int Strength) : IPieceUniqueParameter;
public sealed record TrapLargeDrumParameter(int Strength) : IPieceUniqueParameter;
public sealed record TrapTaiyakiMakerParameter(int Strength) : IPieceUniqueParameter;
public sealed record TrapSmokeParameter(int Strength) : IPieceUniqueParameter;
