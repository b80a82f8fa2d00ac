namespace Ostra.InGame.View;

/// <summary>A small part of the battle's interface, set up by the view that it belongs to.</summary>
public abstract class InGameView : Component
{
    public virtual void Setup() { }
}
