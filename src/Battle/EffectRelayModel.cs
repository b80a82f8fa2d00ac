/*
 * Turns effect messages from the EventBus into observables that a view can subscribe to. The
 * constructor registers one handler for each message type, and each handler pushes into its own
 * subject. The subjects don't replay, so a subscriber misses whatever was published before it
 * subscribed.
 */
namespace Ostra.InGame;

/// <summary>Passes requests for effects on to the view that plays them.</summary>
public sealed class EffectRelayModel : InGameModel<EffectRelayModel>
{
    readonly Subject<PlayEffectRequest> _effectRequested = new();
    readonly Subject<ShowSkillRangeCellMessage> _skillRangeCellShown = new();
    readonly Subject<Unit> _skillRangeHidden = new();

    public EffectRelayModel()
    {
        BindToActiveScene();
        var bus = EventBus.Instance;
        bus.Register<PlayEffectMessage>(message => _effectRequested.OnNext(new(message)));
        bus.Register<ShowSkillRangeCellMessage>(_skillRangeCellShown.OnNext);
        // Only the signal is passed on, without the message.
        bus.Register<HideSkillRangeMessage>(_ => _skillRangeHidden.OnNext(Unit.Default));
    }

    public Observable<PlayEffectRequest> EffectRequested => _effectRequested;
    public Observable<ShowSkillRangeCellMessage> SkillRangeCellShown => _skillRangeCellShown;
    public Observable<Unit> SkillRangeHidden => _skillRangeHidden;
}

public readonly record struct PlayEffectRequest(PlayEffectMessage Message);
