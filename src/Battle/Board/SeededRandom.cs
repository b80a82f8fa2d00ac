namespace Ostra.InGame;

/// <summary>Random numbers that depend on the seed and the order of the draws alone, whatever else in the game draws meanwhile.</summary>
public sealed class SeededRandom
{
    readonly Dice _dice;

    public SeededRandom(int seed) => _dice = new(seed);
    public SeededRandom() => _dice = new();

    public void Seed(int seed) => _dice.Seed(seed);

    public int Range(int min, int maxExclusive) => _dice.Range(min, maxExclusive);
    public float Range(float min, float max) => _dice.Range(min, max);
}
