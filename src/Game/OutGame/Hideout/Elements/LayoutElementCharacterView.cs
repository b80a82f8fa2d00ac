using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Hideout;

/// <summary>
/// A courier in the room, in everyday clothes or in a costume. It stands or sits, performs the moves that
/// it has unlocked where these are possible, and now and then has a present. This part: poses and moves.
/// </summary>
public sealed partial class LayoutElementCharacterView : LayoutElementView, IPoseElement, IConditionalElement
{
    const string Wait = "Wait", Sit = "Sit", Put = "Put", PutOnSeat = "PutOnSeat";
    const float EffectSeconds = 1.5f;
    static readonly string[] MotionPoses = ["Default", "Attack", "Damage", "Smile"];

    [States(Wait, Sit, Put, PutOnSeat, "Default", "Attack", "Damage", "Smile", "AttackOnSeat", "DamageOnSeat", "SmileOnSeat",
        "OnFurniture", "OnGround", "Always", "AlwaysOnSeat", "Nap", "Bathe", "Walk")]
    ClipPlayer _animation = null!;
    Node _things = null!;
    string _move = "";
    [States("Tap")]
    ClipPlayer _rootAnimation = null!;
    SetAnimationView? _scene;
    bool _isViewMode;

    /// <summary>The pose that the player has chosen: one of `MotionPoses`, or the name of a move.</summary>
    public string PoseState { get; private set; } = "Default";
    public IReadOnlyList<IActionTrigger> Conditionals { get; private set; } = [];
    protected override CellIndex Footprint => (2, 2);

    OwnedCharacterResource Owned => (OwnedCharacterResource)Identify.OwnedLayoutElement.OwnedResource;
    bool IsOnSeat => OnGroupId != LayoutModel.GroundGroupId;

    public void Setup(LayoutElementIdentify identify, PoseRecord? pose)
    {
        Setup(identify);
        PoseState = pose?.Pose ?? PoseState;
        // A joint action belongs to its first courier. The others have to stand side by side to the right of it.
        Conditionals = [.. Owned.ReleasedActions.Where(IsOwnJointAction).Select(TriggerOf)];
        WatchPresents();
    }

    bool IsOwnJointAction(HideoutAction action) => action.CharacterActionType == HideoutActionType.Set
        && Category == LayoutElementCategory.Chara && action.CharacterIds[0] == ResourceId;

    SetActionTrigger TriggerOf(HideoutAction action) => new(this, action.SceneName, Node, [.. action.CharacterIds.Select(CellsOf)]);

    SetActionCells CellsOf(int characterId, int place) =>
        new([.. NeedCellIndexes.Select(cell => cell + (Footprint.X * place, 0))], $"{(int)LayoutElementCategory.Chara}_{characterId}");

    public bool HasReleasedActionSet(HideoutActionType type) => Owned.ReleasedActions.Any(action => action.CharacterActionType == type);

    /// <summary>Returns the courier's current move. A joint action is only returned for the courier to which it belongs.</summary>
    public HideoutAction? FetchCurrentAction() => CurrentActionType() switch
    {
        HideoutActionType.Set when CurrentScene is { } scene && scene.Owner == this =>
            Owned.Actions.FirstOrDefault(action => action.SceneName == scene.Name),
        HideoutActionType.Set or HideoutActionType.Non => null,
        var type => Owned.Actions.FirstOrDefault(action => action.CharacterActionType == type),
    };

    /// <summary>The animation of the chosen pose. Null for moves, and for the default pose on a seat, where the courier just sits.</summary>
    string? ChosenFace
    {
        get
        {
            if (!MotionPoses.Contains(PoseState)) return null;
            if (!IsOnSeat) return PoseState;
            return PoseState == MotionPoses[0] ? null : PoseState + "OnSeat";
        }
    }

    SetActionTrigger? CurrentScene => HideoutServices.Store.SetTriggersByLayoutId.GetValueOrDefault(LayoutId);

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
        ShowBalloon();
        FollowScene();
        if (CurrentScene is not null)
        {
            if (_scene.IsAlive()) _scene.Play(IsOnSeat);
            return;
        }
        _animation.Resume();
        var type = CurrentActionType();
        if (type != HideoutActionType.Non) PlayMove(type, IsOnSeat);
        else if (ChosenFace is { } face) Play(face);
        else if (IsOnSeat)
        {
            var trigger = HideoutServices.Store.GetTriggersOf(LayoutId).OfType<OnFurnitureActionTrigger>().FirstOrDefault();
            Play(trigger?.AnimationStateName ?? Sit);
        }
        else Play(Wait);
        // Start at a random point, so that couriers don't move in step.
        if (_animation[_animation.Current!] is { Loops: true } state) state.Time = Dice.Shared.Range(0, state.Length);
    }

    /// <summary>Plays a move, in the courier's own version if there is one.</summary>
    public void PlayMove(HideoutActionType type, bool isOnSeat)
    {
        var move = _move == "" ? type.ToString() : _move;
        Play(type == HideoutActionType.Always && isOnSeat ? move + "OnSeat" : move);
    }

    public void Play(string state)
    {
        _things.Active = state is not (Wait or Sit or "Walk") && state != ChosenFace;
        _animation.Play(state);
    }

    public override void StopViewModeAnimation()
    {
        _isViewMode = false;
        HideBalloon();
        FollowScene();
        HoldStill();
    }

    /// <summary>
    /// Shows or removes the view of a joint action. The courier to which the action belongs shows all participants; their own figures are hidden meanwhile.
    /// </summary>
    void FollowScene()
    {
        var scene = CurrentScene;
        _rootAnimation.Node.Active = scene is null;
        var name = scene?.Owner == this ? scene.Name : "";
        if (name == (_scene.IsAlive() ? _scene.Name : "")) return;
        if (_scene.IsAlive()) _scene.Node.Destroy();
        _scene = null;
        Render.Size = Footprint;
        if (name == "" || ResourceLoader.LoadHideoutCharacterTemplate(name) is not { } template) return;
        _scene = template.Create<SetAnimationView>(Node);
        _scene.Node.Name = name;
        var area = scene!.GetAreaCells();
        Render.Size = (area.Max(cell => cell.X) + 1, area.Max(cell => cell.Y) + 1);
    }

    void HoldStill()
    {
        if (_scene.IsAlive()) _scene.HoldStill(IsOnSeat);
        _things.Active = false;
        if (ChosenFace is { } face) _animation.Play1Frame(face);
        else _animation.Play(IsOnSeat ? PutOnSeat : Put);
    }

    /// <summary>Sets the pose or move that the player has chosen.</summary>
    public void UpdateAnimationState(string pose)
    {
        PoseState = pose;
        HoldStill();
    }

    public override void ChangeColorState(ColorState state)
    {
        base.ChangeColorState(state);
        if (_scene.IsAlive()) _scene.ChangeAlpha(AlphaOf(state));
    }

    public override void Discard()
    {
        HideBalloon();
        base.Discard();
    }

    /// <summary>Plays an effect when the courier has been placed where it can perform a move.</summary>
    public void FireActionEffect(HideoutActionType type)
    {
        var effect =
            Assets.Load<Template>($"Prefab/Effect/Hideout/Ef_HideOut_Ch_Set_{(type == HideoutActionType.Set ? 2 : 1)}")!.Create(Room.RewardBalloonViewRoot);
        effect.Place.Position = GetSpriteAABB().Center;
        effect.Destroy(EffectSeconds);
    }

    /// <summary>Shows the courier's moves in a popup.</summary>
    public void OnLongTapViewMode(HideoutGestureHandler gestures) => HideoutMoves.Show(Owned, gestures);

    /// <summary>In a joint action, all participants react.</summary>
    void PlayTapAnimation()
    {
        if (CurrentScene is { Owner: LayoutElementCharacterView { _scene: { } scene } }) scene.React();
        else _rootAnimation.Play("Tap");
        AudioMixerOperator.PlaySe(SoundCatalogue.Se.Root + "se_charatap");
    }
}
