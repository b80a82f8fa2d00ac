/*
 * Numbers the mini-games, with None for no particular game.
 */
namespace Ostra;

public enum MiniGameType { None = 0, Merge = 1, Nuts = 2 }
