/*
 * Turns pointer input into taps on a spot and offers the building blocks that the concrete spots
 * combine. Setup stores the node and leaves the spot disabled; taps reach OnClickEvent only after
 * SetEnable(true). Spots with a stage then call SetupStage for label, rank and balloon, and may
 * call Rest for the idle look.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Map;

/// <summary>What all spots of the map share: label, rank and taps. A pointer that moves further than `MaxTapDistance` moves the map instead of tapping.</summary>
[Needs(typeof(Pointer))]
public abstract class MapNodeBaseView : Component, IMapNodeView
{
    const float MaxTapDistance = 10;

    [States("Show")]
    protected ClipPlayer _tapAnimation = null!;
    protected ClipPlayer _animation = null!;
    protected Text _stageText = null!;
    protected Node? _collectingBalloon;
    protected Picture _clearRankSprite = null!, _clearRankAnimationSprite = null!;
    protected Picture? _collectingBalloonSprite;
    readonly Subject<MapNode> _onClick = new();
    Pointer _pointer = null!;
    /// <summary>
    /// Starts as an empty node, so GetMapNode doesn't return null before Setup.
    /// </summary>
    MapNode _node = new();
    /// <summary>Where a tap has begun.</summary>
    Vector2? _pressed;
    bool _isEnabled;

    public int StageId { get; private set; }
    public Observable<MapNode> OnClickEvent => _onClick;
    public MapNode GetMapNode() => _node;

    protected override void OnCreate()
    {
        // While the map rolls by, a tap only stops it.
        _pointer.Down.Subscribe(e => _pressed = MapCameraHolder.Instance.ScrollArea is { IsTooFastToHit: true } ? null : e.Position).AddTo(this);
        // The enabled flag is read on release, so a spot that is enabled while the finger is down
        // still accepts that tap.
        _pointer.Up.Where(e => _isEnabled && !e.IsCancelled && IsTap(e.Position)).Subscribe(_ => _onClick.OnNext(_node)).AddTo(this);
        MapCameraHolder.ForwardDrags(this);
    }

    /// <summary>
    /// Compares squares, with the limit included: a move of (6, 8) gives 100 and is a tap, (8, 8)
    /// gives 128 and is not. Without a recorded press nothing counts.
    /// </summary>
    bool IsTap(Vector2 released) => _pressed is { } from && Vector2.DistanceSquared(released, from) <= MaxTapDistance * MaxTapDistance;

    /// <summary>
    /// Hands the tap clip to the node, because MapView plays it from there and opens the spot when
    /// it ends.
    /// </summary>
    public virtual void Setup(MapNode node)
    {
        node.Animation = _tapAnimation;
        _node = node;
        _isEnabled = false;
        StageId = node.StageId;
    }

    public virtual void SetupBoss(MapNode node, bool justUnlocked) => Setup(node);
    public virtual void ShowAnimation(string state, Action? ended) => _animation.Play(state, ended);
    public virtual void PlayerCharacterAttack() { }
    public virtual void SetEnable(bool isEnabled) => _isEnabled = isEnabled;

    /// <summary>What all spots with a stage show.</summary>
    protected void SetupStage(MapNode node, AnimationSoundEffectEvent sounds)
    {
        _stageText.Value = node.Label;
        // Without a rank both pictures stay as they are. Otherwise the still and the animated one
        // get the same sprite.
        if (node.ClearRank != default)
            _clearRankSprite.Sprite = _clearRankAnimationSprite.Sprite = ResourceLoader.LoadStageRankMapSprite($"{node.ClearRank}");
        sounds.OnPlayClearSE.Subscribe(_ =>
        {
            var sound = node.ClearRank == InGame.ScoreRank.S ? SoundCatalogue.Se.Map.MapFlagS : SoundCatalogue.Se.Map.MapFlag;
            AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Se.Gacha10, sound, false);
        }).AddTo(this);
        // Spots without a balloon end here, so anything added below runs only for those that have
        // one.
        if (_collectingBalloon is null || _collectingBalloonSprite is null) return;
        _collectingBalloon.Active = node.CollectingItemId > 0 && TutorialStore.Instance.Step.CurrentValue == TutorialStep.Complete
            && CollectingStore.Instance.CanCollectToday;
        if (_collectingBalloon.Active) _collectingBalloonSprite.Sprite = ResourceLoader.LoadCollectingItemSprite(node.CollectingItemId);
    }

    /// <summary>Shows an open or cleared spot. If something is about to be celebrated here, the spot still looks as before.</summary>
    protected void Rest(MapNode node)
    {
        if (node.LockState == StageState.Lock) return;
        // RankUp freezes on the first frame of its clip. A FirstClear spot is already cleared but
        // still idles as unlocked, so that its celebration has something to change.
        if (node.Appearance == NodeEffect.RankUp) _animation.Play1Frame(MapNodeStates.ShowRankUp);
        else _animation.Play(node.LockState == StageState.UnLock || node.Appearance == NodeEffect.FirstClear
            ? MapNodeStates.WaitUnLock : MapNodeStates.WaitClear);
    }
}
