using System.Text.Json.Serialization;

namespace Ostra.InGame.Define.Parameter;

/// <summary>One cell of the board at the start of a stage.</summary>
public sealed record PieceParameter
{
    public PieceData PieceData { get; init; }
    public int X { get; init; }
    public int Y { get; init; }
    /// <summary>Whether the cell is a hole in the board. It then holds a placeholder that can't be moved or hit.</summary>
    public bool IsEmpty { get; init; }
    public IPieceUniqueParameter? PieceUniqueParameter { get; init; }
    public List<IPieceStatusParameter> PieceStatusParameters { get; init; } = [];

    public void AddStatus(IPieceStatusParameter status) => PieceStatusParameters.Add(status);

    /// <summary>The text for this cell in the grid of a stage editor.</summary>
    [JsonIgnore]
    public string Label
    {
        get
        {
            var chain = PieceStatusParameters.OfType<ChainStatusParameter>().FirstOrDefault();
            return (chain is null ? "" : $"[チェーン:{chain.Strength}]\n") + TypeLabel;
        }
    }

    string TypeLabel => PieceData.Type switch
    {
        PieceType.Normal => "  通常",
        PieceType.KickVertical => "キック\n(縦)",
        PieceType.KickHorizontal => "キック\n(横)",
        PieceType.Punch => "パンチ",
        PieceType.Fire => "　炎",
        PieceType.Fall => "落ちもの",
        PieceType.TrapDrum => WithStrength("ドラム缶"),
        PieceType.TrapWoodenBox => WithStrength("木箱"),
        PieceType.TrapLargeDrum => WithStrength("デカドラム缶"),
        PieceType.TrapLargeDrumCell => "デカドラム缶セル",
        PieceType.TrapTaiyakiMaker => "たい焼き\nメーカー",
        var type => type.ToString(),
    };

    string WithStrength(string name) => PieceUniqueParameter is { Strength: var strength } ? $"{name}\n{strength}" : name;
}
