namespace Ostra.OutGame.Hideout;

/// <summary>Screens below another one: nothing of them is seen, moves or takes taps until they come back.</summary>
public sealed class WaitingScreens
{
    readonly List<Node> _waiting = [];

    /// <param name="except">Stays awake.</param>
    public void Hide(Scene screen, Node? except = null)
    {
        foreach (var root in screen.Roots.Where(root => root.Active && root != except).ToArray())
        {
            root.Active = false;
            _waiting.Add(root);
        }
    }

    public void Show()
    {
        foreach (var root in _waiting)
            if (root.IsAlive()) root.Active = true;
        _waiting.Clear();
    }
}
