namespace Shared.UI;

/// <summary>A view that is set up once the stores of its scene exist. It subscribes to them in <see cref="Setup"/>.</summary>
public abstract class SimpleViewBase : Component
{
    public virtual void Setup() { }
}

/// <summary>The root of a screen: sets up its views in their order.</summary>
public class SimpleRootView : Component
{
    protected List<SimpleViewBase> _views = [];

    public virtual void Setup()
    {
        foreach (var view in _views) view.Setup();
    }
}
