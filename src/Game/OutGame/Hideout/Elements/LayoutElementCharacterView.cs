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
                .Select(action => new SetActionTrigger(this, $"action_{action.ActionId}", Node,
                    [.. action.CharacterIds.Select((id, i) => new SetActionCells([.. NeedCellIndexes.Select(cell => cell + (Footprint.X * i, 0))], $"{(int)LayoutElementCategory.Chara}_{id}"))])),
        ];
        WatchPresents();
    }

    public bool HasReleasedActionSet(HideoutActionType type) => Owned.ReleasedActions.Any(action => action.CharacterActionType == type);

    public HideoutAction? FetchCurrentAction() => CurrentActionType() is var type and not HideoutActionType.Non ? Owned.Actions.FirstOrDefault(action => action.CharacterActionType == type) : null;

    HideoutActionType CurrentActionType()
    {
        if (HideoutServices.Store.SetTriggersByLayoutId.ContainsKey(LayoutId)) return HideoutActionType.Set;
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
        // Nobody moves in step with the others.
        if (_animation[_animation.Current!] is { Loops: true } state) state.Time = Dice.Shared.Range(0, state.Length);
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
    public void OnLongTapViewMode(HideoutGestureHandler gestures)
    {
        var popup = AppServices.PopupProvider.Provide<CommonPopup>();
        if (Owned.Actions.Count > 0)
            popup.Setup(LocalizedText.Get("label-hideout-action-detail-popup-heading"), string.Join("\n\n", Owned.Actions.Select(action =>
                $"{action.ActionTitle}\n{(action.IsReleased ? action.ActivateConditionsText : action.Condition.ReleaseConditionsText)}")), close: PopupTexts.Close);
        else popup.Setup(LocalizedText.Get("layout-element-character-view-has-not-action-casted-popup-title"), CommonTexts.GetText("nothing_hideout_aciton_desc", ""), close: PopupTexts.Close);
        gestures.BlockMode = GestureBlockMode.All;
        popup.OnClose.Subscribe(_ => gestures.BlockMode = GestureBlockMode.None).AddTo(this);
    }

    void PlayTapAnimation()
    {
        _rootAnimation.Play("Tap");
        AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Se.Root, SoundCatalogue.Se.Root + "se_charatap", false);
    }
}
