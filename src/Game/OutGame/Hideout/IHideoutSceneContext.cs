namespace Ostra.OutGame.Hideout;

/// <summary>What the views of a room share. The scene that shows the room has registered it.</summary>
public interface IHideoutSceneContext
{
    static IHideoutSceneContext Current =>
        Locator.Instance.Resolve<IHideoutSceneContext>() ?? throw new InvalidOperationException("no hideout is on show");

    Camera WorldCamera { get; }

    /// <summary>Everything that stands on the floor.</summary>
    Node LayoutElementRoot { get; }

    /// <summary>What lies flat on the floor, below all that stands there.</summary>
    Node GroundShadowRoot { get; }

    /// <summary>Speech balloons, above everything.</summary>
    Node RewardBalloonViewRoot { get; }

    LayoutRenderSorter RenderSorter { get; }

    /// <summary>Where the groups of cells lie: elements on them hang there.</summary>
    IReadOnlyDictionary<string, Node> GroupNodes { get; }

    void AddGroup(string id, Node node);
    void RemoveGroup(string id);
}
