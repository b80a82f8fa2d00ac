using Ostra.Stores;

namespace Ostra.OutGame.Event.Idle;

/// <summary>The road, and everybody on it.</summary>
public sealed class IdleEventWorldView : SimpleViewBase
{
    IdleEventCharacterRootView _idleEventCharacterRootView = null!;
    IdleEventDrivePointRootView _idleEventDrivePointRootView = null!;
    IdleEventBackGroundView _idleEventBackGroundView = null!;
    IdleEventStageView _idleEventStageView = null!;
    IdleEventBikeWashRootView _idleEventBikeWashRootView = null!;

    public override void Setup()
    {
        var ride = IdleEventModel.Instance;
        if (!ride.IsOpen) return;
        _idleEventCharacterRootView.Setup();
        _idleEventDrivePointRootView.Setup();
        _idleEventBackGroundView.Setup();
        _idleEventStageView.Setup();
        ride.CharacterState.Skip(1).Where(state => state.State == IdleCharacterState.StopBikeWash).Subscribe(_ =>
        {
            if (_idleEventCharacterRootView.MainSDBikeCharacterView is { } bike) _idleEventBikeWashRootView.Setup(bike);
        }).AddTo(this);
    }
}
