/*
 * Supplies factors for the score of a removed piece, where 1 leaves it unchanged. Each buff tests
 * one thing, the piece's colour, its type, the combo or the size of its match, and answers with
 * its rate or with 1. Those with a number of turns inherit their countdown from TurnBuff, the
 * others stay for the stage through PermanentBuff. Type is overridden throughout, so the reported
 * kind follows from the rate through ScoreBuff.TypeOf, not from the kind passed to the
 * constructor.
 */
namespace Ostra.InGame;

/// <summary>Changes the score of pieces by their colour. Colours without a rate keep their score.</summary>
public sealed class ColorScoreBuff(
    BuffType kind, int turns, IReadOnlyDictionary<PieceColor, float> rates, string description, bool countsCurrentTurn)
    : TurnBuff(kind, turns, description, countsCurrentTurn), IScoreBuff
{
    /// <summary>
    /// The plain average of the listed rates decides: 1.5 and 0.8 give 1.15, hence ScoreUp. Average
    /// would throw without any rates, so an empty dictionary counts as 1.
    /// </summary>
    public override BuffType Type => ScoreBuff.TypeOf(rates.Count == 0 ? 1 : rates.Values.Average());
    public float RateOf(PieceColor color) => rates.GetValueOrDefault(color, 1);
    public float Rate(IPieceModel piece, int matchCount, int combo) => RateOf(piece.Color);
}

/// <summary>Pieces of some types score more or less.</summary>
public abstract class PieceTypeScoreBuff(PieceTypeSet types, BuffType kind, int turns, float rate, string description,
    bool countsCurrentTurn)
    : TurnBuff(kind, turns, description, countsCurrentTurn), IScoreBuff
{
    public override BuffType Type => ScoreBuff.TypeOf(rate);
    public float Rate(IPieceModel piece, int matchCount, int combo) => types.Contains(piece.Type) ? rate : 1;
}

public sealed class FirePieceScoreBuff(BuffType kind, int turns, float rate, string description, bool countsCurrentTurn)
    : PieceTypeScoreBuff(InGameConst.FirePieceTypes, kind, turns, rate, description, countsCurrentTurn);

public sealed class KickPieceScoreBuff(BuffType kind, int turns, float rate, string description, bool countsCurrentTurn)
    : PieceTypeScoreBuff(InGameConst.KickPieceTypes, kind, turns, rate, description, countsCurrentTurn);

public sealed class PunchPieceScoreBuff(BuffType kind, int turns, float rate, string description, bool countsCurrentTurn)
    : PieceTypeScoreBuff(InGameConst.PunchPieceTypes, kind, turns, rate, description, countsCurrentTurn);

/// <summary>Obstacles score more or less, except for smoke and large drums.</summary>
public sealed class TrapPieceScoreBuff(BuffType kind, int turns, float rate, string description, bool countsCurrentTurn)
    : PieceTypeScoreBuff(
        [PieceType.TrapDrum, PieceType.TrapCone, PieceType.TrapWoodenBox, PieceType.TrapTaiyakiMaker],
        kind, turns, rate, description, countsCurrentTurn);

/// <summary>Pieces score more until the combo passes a limit.</summary>
public sealed class TurnComboScoreBuff(BuffType kind, int turns, float rate, int comboLimit, string description, bool countsCurrentTurn)
    : TurnBuff(kind, turns, description, countsCurrentTurn), IScoreBuff
{
    public override BuffType Type => ScoreBuff.TypeOf(rate);
    /// <summary>
    /// The limit itself still earns the rate: with a limit of 5, combo 5 gets it and combo 6 gets
    /// 1.
    /// </summary>
    public float Rate(IPieceModel piece, int matchCount, int combo) => comboLimit < combo ? 1 : rate;
}

/// <summary>Like <see cref="TurnComboScoreBuff"/>, but lasts for the whole stage.</summary>
public sealed class ComboScoreBuff(BuffType kind, float rate, int comboLimit, string description)
    : PermanentBuff(kind, description), IScoreBuff
{
    public override BuffType Type => ScoreBuff.TypeOf(rate);
    public float Rate(IPieceModel piece, int matchCount, int combo) => comboLimit < combo ? 1 : rate;
}

/// <summary>Pieces score more, except those of matches above a size.</summary>
public sealed class MatchCountScoreBuff(BuffType kind, float rate, int matchLimit, string description)
    : PermanentBuff(kind, description), IScoreBuff
{
    public override BuffType Type => ScoreBuff.TypeOf(rate);
    /// <summary>
    /// A piece removed without a match comes with a count of 0, so it gets the rate under any limit
    /// from 0 up.
    /// </summary>
    public float Rate(IPieceModel piece, int matchCount, int combo) => matchLimit < matchCount ? 1 : rate;
}

static class ScoreBuff
{
    /// <summary>
    /// A neutral rate of exactly 1 counts as ScoreUp.
    /// </summary>
    public static BuffType TypeOf(float rate) => rate >= 1 ? BuffType.ScoreUp : BuffType.ScoreDown;
}
