using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Hideout;

/// <summary>
/// A courier in the room, in everyday clothes or in a costume. It stands, sits where there is a seat, does what it has learned
/// when the place fits, and now and then has a present. This part: what it does.
/// </summary>
public sealed partial class LayoutElementCharacterView : LayoutElementView, IPoseElement, IConditionalElement
{
    const string Wait = "Wait", Sit = "Sit", Put = "Put", PutOnSeat = "PutOnSeat";
    const float EffectTime = 1.5f;
    static readonly string[] MotionPoses = ["Default", "Attack", "Damage", "Smile"];

    [States(Wait, Sit, Put, PutOnSeat, "Default", "Attack", "Damage", "Smile", "Set", "OnFurniture", "OnGround", "Always")]
    ClipPlayer _animation = null!;
    [States("Tap")]
    ClipPlayer _rootAnimation = null!;
    bool _isViewMode;

    /// <summary>Chosen by the player, or what the courier does best.</summary>
    public string PoseState { get; private set; } = "Default";
    public IReadOnlyList<IActionTrigger> Conditionals { get; private set; } = [];
    protected override CellIndex Footprint => (2, 2);

    OwnedCharacterResource Owned => (OwnedCharacterResource)Identify.OwnedLayoutElement.OwnedResource;
    bool IsOnSeat => OnGroupId != LayoutModel.GroundGroupId;

    public void Setup(LayoutElementIdentify identify, PoseRecord? pose)
    {
        Setup(identify);
        PoseState = pose?.Pose ?? PoseState;
        // What couriers do together begins with the first of them; the others stand at its right, one beside the other.
        Conditionals =
        [
            .. Owned.ReleasedActions.Where(action => action.CharacterActionType == HideoutActionType.Set && Category == LayoutElementCategory.Chara && action.CharacterIds[0] == ResourceId)
                .Select(action => new SetActionTrigger(this, SceneName(action), Node,
                    [.. action.CharacterIds.Select((id, i) => new SetActionCells([.. NeedCellIndexes.Select(cell => cell + (Footprint.X * i, 0))], $"{(int)LayoutElementCategory.Chara}_{id}"))])),
        ];
        WatchPresents();
    }

    public bool HasReleasedActionSet(HideoutActionType type) => Owned.ReleasedActions.Any(action => action.CharacterActionType == type);

    /// <summary>What several do together is told once, by the one with whom it begins.</summary>
    public HideoutAction? FetchCurrentAction() => CurrentActionType() switch
    {
        HideoutActionType.Non => null,
        HideoutActionType.Set => CurrentScene is { } scene && scene.Owner == this ? Owned.Actions.FirstOrDefault(action => SceneName(action) == scene.Name) : null,
        var type => Owned.Actions.FirstOrDefault(action => action.CharacterActionType == type),
    };

    SetActionTrigger? CurrentScene => HideoutServices.Store.SetTriggersByLayoutId.GetValueOrDefault(LayoutId);
    static string SceneName(HideoutAction action) => $"action_{action.ActionId}";

    HideoutActionType CurrentActionType()
    {
        if (CurrentScene is not null) return HideoutActionType.Set;
        if (MotionPoses.Contains(PoseState)) return HideoutActionType.Non;
        if (HasReleasedActionSet(HideoutActionType.Always)) return HideoutActionType.Always;
        var here = IsOnSeat ? HideoutActionType.OnFurniture : HideoutActionType.OnGround;
        return HasReleasedActionSet(here) ? here : HideoutActionType.Non;
    }

    public override void MoveTo(CellGroup group, CellIndex anchor)
    {
        base.MoveTo(group, anchor);
        if (!_isViewMode) HoldStill();
    }

    public override void StartViewModeAnimation()
    {
        _isViewMode = true;
        _animation.Resume();
        ShowBalloon();
        _animation.Play(CurrentActionType() is var type and not HideoutActionType.Non ? type.ToString()
            : IsOnSeat ? Sit
            : MotionPoses.Contains(PoseState) ? PoseState
            : Wait);
        // Only those who do something together move in step.
        if (_animation[_animation.Current!] is { Loops: true } state)
            state.Time = CurrentScene is null ? Dice.Shared.Range(0, state.Length) : (float)(Time.Now % state.Length);
    }

    public override void StopViewModeAnimation()
    {
        _isViewMode = false;
        HideBalloon();
        HoldStill();
    }

    void HoldStill()
    {
        if (!IsOnSeat && MotionPoses.Contains(PoseState)) _animation.Play1Frame(PoseState);
        else _animation.Play(IsOnSeat ? PutOnSeat : Put);
    }

    /// <summary>The player has chosen a pose, or one of the courier's moves.</summary>
    public void UpdateAnimationState(string pose)
    {
        PoseState = pose;
        HoldStill();
    }

    public override void Discard()
    {
        HideBalloon();
        base.Discard();
    }

    /// <summary>The player has found a place where the courier can do something.</summary>
    public void FireActionEffect(HideoutActionType type)
    {
        var effect = Assets.Load<Template>($"Prefab/Effect/Hideout/Ef_HideOut_Ch_Set_{(type == HideoutActionType.Set ? 2 : 1)}")!.Create(Room.RewardBalloonViewRoot);
        effect.Place.Position = GetSpriteAABB().Center;
        effect.Destroy(EffectTime);
    }

    /// <summary>Tells what the courier can do here, and how to see it.</summary>
    public void OnLongTapViewMode(HideoutGestureHandler gestures) => HideoutMoves.Show(Owned, gestures);

    /// <summary>Whoever is in it together reacts together.</summary>
    void PlayTapAnimation()
    {
        if (CurrentScene is { } scene)
            foreach (var member in scene.Participants.OfType<LayoutElementCharacterView>().Where(member => member != this)) member._rootAnimation.Play("Tap");
        _rootAnimation.Play("Tap");
        AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Se.Root, SoundCatalogue.Se.Root + "se_charatap", false);
    }
}
