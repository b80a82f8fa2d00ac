namespace Ostra.OutGame.Hideout;

/// <summary>Hides the screens below another one by deactivating their nodes.</summary>
public sealed class WaitingScreens
{
    readonly List<Node> _waiting = [];

    /// <param name="except">A root node that stays active.</param>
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
