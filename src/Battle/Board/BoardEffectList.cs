namespace Ostra.InGame;

/// <summary>
/// The active effects on the whole board. A new drop rate replaces the earlier one for the same colour,
/// and a new effect that damages the boss at the end of each turn replaces the earlier one.
/// </summary>
public sealed class BoardEffectList
{
    public ObservableList<IBoardEffect> Effects { get; } = new();

    public void Add(IBoardEffect effect)
    {
        for (var i = Effects.Count - 1; i >= 0; i--)
        {
            if (!Replaces(effect, Effects[i])) continue;
            Effects.RemoveAt(i);
            break;
        }
        Effects.Add(effect);
    }

    static bool Replaces(IBoardEffect added, IBoardEffect held) => (added, held) switch
    {
        (DropRateBoardEffect rate, DropRateBoardEffect heldRate) => rate.Color == heldRate.Color,
        (TurnEndEnemyDamageEffect, TurnEndEnemyDamageEffect) => true,
        _ => false,
    };

    public void RemoveByCharacter(int characterIndex) => RemoveWhere(effect => effect.CharacterIndex == characterIndex);

    public void Clear() => Effects.Clear();

    public void TickTurn() => RemoveWhere(static effect =>
    {
        effect.Tick();
        return effect.IsExpired;
    });

    void RemoveWhere(Func<IBoardEffect, bool> isOver)
    {
        for (var i = 0; i < Effects.Count;)
        {
            if (isOver(Effects[i])) Effects.RemoveAt(i);
            else i++;
        }
    }

    public IBoardEffect? Find(BoardEffectType type)
    {
        foreach (var effect in Effects)
            if (effect.Type == type) return effect;
        return null;
    }

    /// <summary>The number to add to the weight of new pieces of this colour. If it is negative, none can enter.</summary>
    public int DropRateOf(PieceColor color)
    {
        var rate = 0;
        foreach (var effect in Effects)
            if (effect is DropRateBoardEffect drop && drop.Color == color) rate = drop.RateLevel;
        return rate;
    }
}
