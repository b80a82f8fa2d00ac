using Ostra.OutGame.Map;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Event.Idle;

/// <summary>The character who waits by the road. They come into view as the bike slows down, and can be tapped when it stands.</summary>
public sealed class IdleEventStageView : Component
{
    Place _stageTransform = null!;
    float _speedOffset;
    Vector3 _endPositionNpc, _scaleNpc = Vector3.One, _endPositionBoss, _scaleBoss = Vector3.One;
    MapNodeBaseView? _node;
    bool _isComing;

    static IdleEventModel Ride => IdleEventModel.Instance;

    public void Setup()
    {
        Ride.StageReached.Subscribe(Create).AddTo(this);
        Ride.CharacterState.Skip(1).Subscribe(state => Show(state.State, state.Course)).AddTo(this);
    }

    (Vector3 Place, Vector3 Scale) EndOf(IdleCourseDto stop) =>
        stop.Kind == IdleCourseKind.Story ? (_endPositionNpc, _scaleNpc) : (_endPositionBoss, _scaleBoss);

    void Create(IdleCourseDto stop)
    {
        if (stop.MapNode is not { } spot) return;
        _isComing = false;
        if (_node.IsAlive()) _node.Node.Destroy();
        var template = stop.Kind == IdleCourseKind.Story ? "MapNPCNode" : "MapBossStageNode";
        _node = ResourceLoader.LoadMapCommonTemplate(template)?.Create<MapNodeBaseView>(_stageTransform.Node);
        if (_node is null) return;
        var (end, scale) = EndOf(stop);
        // The distance that the bike still covers before it stands.
        _stageTransform.LocalPosition = end + new Vector3(_speedOffset * 1.5f * Ride.SpeedLevels[0].BaseSpeed, 0, 0);
        _stageTransform.LocalScale = scale;
        if (spot.NodeType == NodeKind.Boss) _node.SetupBoss(spot, justUnlocked: false);
        else _node.Setup(spot);
        // A story is played once, but the details of a battle can be opened again.
        var taps = stop.Kind == IdleCourseKind.Story ? _node.OnClickEvent.Take(1)
            : _node.OnClickEvent.ThrottleFirst(TimeSpan.FromSeconds(1));
        taps.Subscribe(_ => Tap(stop, spot)).AddTo(_node);
    }

    void Show(IdleCharacterState state, IdleCourseDto? stop)
    {
        // Stays set, so that the character keeps approaching until the bike stands, even if the state changes before.
        _isComing |= state == IdleCharacterState.StartStopBikeForStageEvent;
        if (stop is null || !_node.IsAlive()) return;
        if (state is not (IdleCharacterState.StopBikeForStageEvent or IdleCharacterState.EndStopBikeForStageEvent)) return;
        if (state == IdleCharacterState.StopBikeForStageEvent) (_stageTransform.LocalPosition, _stageTransform.LocalScale) = EndOf(stop);
        if (_node is MapNodeBossView boss)
        {
            if (state == IdleCharacterState.EndStopBikeForStageEvent) boss.SetLevelUpAnime(stop.MapNode?.Bosses.Count ?? 0);
            boss.SetBossCharacterAttack();
        }
        _node.SetEnable(true);
    }

    protected override void OnUpdate()
    {
        if (_isComing) _stageTransform.Position -= new Vector3(Ride.Speed.CurrentValue * _speedOffset * Time.Delta, 0, 0);
    }

    void Tap(IdleCourseDto stop, MapNode spot)
    {
        AudioMixerOperator.PlaySe(stop.Kind == IdleCourseKind.Story ? SoundCatalogue.Se.Charatap : SoundCatalogue.Se.Collect);
        spot.Animation?.Play("Show", () => EventBus.Instance.Publish(new IdleStageNodeTapAction(stop)));
    }
}
