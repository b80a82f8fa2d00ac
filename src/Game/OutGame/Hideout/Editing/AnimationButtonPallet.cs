using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>The poses that the courier in hand can take. Moves are only offered to those who have them.</summary>
public sealed class AnimationButtonPallet : Component
{
    static readonly string[] Poses = ["Default", "Attack", "Damage", "Smile", "OnFurniture", "OnGround", "Always"];

    /// <summary>In the order of the poses.</summary>
    List<Node> _toggles = [];
    TabStrip _tabs = null!;

    public Observable<string> OnSelectAnimation => _tabs.Opened.Select(number => Poses[number]);

    /// <param name="possible">What it could do somewhere in this room.</param>
    public void UpdateTarget(IPoseElement? target, IReadOnlyCollection<HideoutActionType> possible)
    {
        Node.Active = target is not null && !HideoutServices.Store.SetTriggersByLayoutId.ContainsKey(target.LayoutId);
        if (target is null) return;
        foreach (var (toggle, pose) in _toggles.Zip(Poses))
            toggle.Active = !Enum.TryParse<HideoutActionType>(pose, out var move) || possible.Contains(move) && target.HasReleasedActionSet(move);
        // A move that the courier can't do where it is keeps its mark out of sight: any pose can be tapped then.
        _tabs.Open(Math.Max(0, Array.IndexOf(Poses, target.PoseState)));
    }
}
