using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>
/// Buttons for the poses of the selected courier. The last three are special moves,
/// shown only if the courier has unlocked them and can perform them in this room.
/// </summary>
public sealed class AnimationButtonPallet : Component
{
    static readonly string[] Poses = ["Default", "Attack", "Damage", "Smile", "OnFurniture", "OnGround", "Always"];

    /// <summary>In the order of `Poses`.</summary>
    List<Node> _toggles = [];
    TabStrip _tabs = null!;

    public Observable<string> OnSelectAnimation => _tabs.Opened.Select(number => Poses[number]);

    /// <param name="possible">The moves that the courier could perform in this room.</param>
    public void UpdateTarget(IPoseElement? target, IReadOnlyCollection<HideoutActionType> possible)
    {
        Node.Active = target is not null && !HideoutServices.Store.SetTriggersByLayoutId.ContainsKey(target.LayoutId);
        if (target is null) return;
        foreach (var (toggle, pose) in _toggles.Zip(Poses)) toggle.Active = IsOffered(pose);
        // If the current pose isn't offered here, its hidden tab stays selected, so that every visible one can be tapped.
        _tabs.Open(Math.Max(0, Array.IndexOf(Poses, target.PoseState)));

        bool IsOffered(string pose)
        {
            var isMove = Enum.TryParse<HideoutActionType>(pose, out var move);
            return !isMove || possible.Contains(move) && target.HasReleasedActionSet(move);
        }
    }
}
