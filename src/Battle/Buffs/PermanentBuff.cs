/*
 * Base for buffs without a countdown: Tick does nothing and IsExpired stays false, so
 * BuffLists.TickAll steps past them.
 */
namespace Ostra.InGame;

/// <summary>A buff that lasts for the whole stage.</summary>
public abstract class PermanentBuff(BuffType kind, string description) : IBuffModel
{
    /// <summary>
    /// Shared by all permanent buffs, so its value must not change.
    /// </summary>
    static readonly ReactiveProperty<int> ShownTurns = new(100);

    public virtual BuffType Type => kind;
    public string Description => description;
    public ReadOnlyReactiveProperty<int> RemainingTurns => ShownTurns;
    public bool IsPermanent => true;
    public bool IsExpired => false;
    public void Tick() { }
}
