/*
 * Packs a ticket's set and number into one integer, by which tickets can be compared.
 */
namespace SharedOutGame.Lottery;

/// <summary>One ticket.</summary>
public sealed record Lottery(int LotteryId, LotteryEvent LotteryEvent, LotterySet LotterySet, LotteryNumber LotteryNumber)
{
    public int EncodedNumber => Encode(LotterySet, LotteryNumber);

    /// <summary>
    /// Decode restores the pair only for a number from 0 to below EncodingBase.
    /// </summary>
    public static int Encode(int set, int number) => set * LotterySet.EncodingBase + number;
    public static (LotterySet Set, LotteryNumber Number) Decode(int encoded) =>
        (encoded / LotterySet.EncodingBase, encoded % LotterySet.EncodingBase);
}
