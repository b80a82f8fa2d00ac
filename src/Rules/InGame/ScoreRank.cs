/*
 * Ranks ascend from None, 0, to S, 5, so comparing them works.
 */
namespace Ostra.InGame;

public enum ScoreRank { None, D, C, B, A, S }
