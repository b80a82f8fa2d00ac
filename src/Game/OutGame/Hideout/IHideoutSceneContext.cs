namespace Ostra.OutGame.Hideout;

/// <summary>What the views of a room share. The scene with the room registers it.</summary>
public interface IHideoutSceneContext
{
    static IHideoutSceneContext Current =>
        Locator.Instance.Resolve<IHideoutSceneContext>() ?? throw new InvalidOperationException("no scene has registered a hideout");

    Camera WorldCamera { get; }

    /// <summary>The parent of everything that stands on the floor.</summary>
    Node LayoutElementRoot { get; }

    /// <summary>The parent of what lies flat on the floor, behind everything that stands there.</summary>
    Node GroundShadowRoot { get; }

    /// <summary>The parent of speech balloons, in front of everything.</summary>
    Node RewardBalloonViewRoot { get; }

    LayoutRenderSorter RenderSorter { get; }

    /// <summary>The node of each group of cells. The elements on these cells are its children.</summary>
    IReadOnlyDictionary<string, Node> GroupNodes { get; }

    void AddGroup(string id, Node node);
    void RemoveGroup(string id);
}
