namespace Ostra.OutGame.Hideout;

/// <summary>Hides the screens below another one by deactivating their nodes.</summary>
public sealed class HiddenScreens
{
    readonly List<Node> _hidden = [];

    /// <param name="except">A root node that stays active.</param>
    public void Hide(Scene screen, Node? except = null)
    {
        foreach (var root in screen.Roots.Where(root => root.Active && root != except).ToArray())
        {
            root.Active = false;
            _hidden.Add(root);
        }
    }

    public void Show()
    {
        foreach (var root in _hidden)
            if (root.IsAlive()) root.Active = true;
        _hidden.Clear();
    }
}
