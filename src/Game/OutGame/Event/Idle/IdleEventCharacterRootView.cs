/*
 * Places riders on the road when the ride model names them, and keeps the current bikes for other
 * views. Setup subscribes to the model; a new main bike is also announced through
 * OnSetMainCharacter, so that listeners can attach to its events.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Event.Idle;

/// <summary>The riders: one always, a second one for a while.</summary>
public sealed class IdleEventCharacterRootView : Component
{
    IdleEventMainCharacterView _idleEventMainCharacterView = null!;
    IdleEventSubCharacterView _idleEventSubCharacterView = null!;
    readonly Subject<SDBikeCharacterView> _onSetMainCharacter = new();

    public SDBikeCharacterView? MainSDBikeCharacterView { get; private set; }
    public SDBikeCharacterView? SubSDBikeCharacterView { get; private set; }
    public Observable<SDBikeCharacterView> OnSetMainCharacter => _onSetMainCharacter;

    public void Setup()
    {
        var ride = IdleEventModel.Instance;
        ride.OnMainCharacterSet.Subscribe(who =>
        {
            MainSDBikeCharacterView = _idleEventMainCharacterView.SetBikeCharacter(who.Name, who.ComesIn);
            // The property is set before the announcement, so listeners that read it find the new
            // bike. If no bike could be made, it is null and nothing is announced.
            if (MainSDBikeCharacterView is { } bike) _onSetMainCharacter.OnNext(bike);
        }).AddTo(this);
        ride.OnSubCharacterSet.Subscribe(who => SubSDBikeCharacterView = _idleEventSubCharacterView.SetBikeCharacter(who.Name, who.HasBike))
            .AddTo(this);
    }
}
