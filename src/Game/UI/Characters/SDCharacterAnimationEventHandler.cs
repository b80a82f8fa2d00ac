namespace Ostra.UI;

/// <summary>The points at which an attack's animation can wait for the battle to catch up.</summary>
public enum AnimationPausePoint { Wait, Shot, FinishShot, Finish }

public enum InGameEffectEventType { ShowAlphaBlackPanel, HideAlphaBlackPanel, ShowEnemyAttackFieldEffect, ShowSkillEffect }

/// <summary>Publishes the events that the animation clips of a small figure trigger.</summary>
public sealed class SDCharacterAnimationEventHandler : Component
{
    readonly Subject<AnimationPausePoint> _pausePoint = new();
    readonly Subject<string> _screenFlash = new();
    readonly Subject<int> _puzzleVibrate = new();
    readonly Subject<InGameEffectEventType> _effectEvent = new();

    public Observable<AnimationPausePoint> OnPublishAnimationPausePointStream => _pausePoint;
    public Observable<string> OnPublishInGameScreenFlashStream => _screenFlash;
    public Observable<int> OnPublishInGamePuzzleVibrateStream => _puzzleVibrate;
    public Observable<InGameEffectEventType> OnPublishInGameEffectEventStream => _effectEvent;

    public void PublishAnimationPausePointEvent(AnimationPausePoint point) => _pausePoint.OnNext(point);
    public void PublishInGameScreenFlashEvent(string stateName) => _screenFlash.OnNext(stateName);
    public void PublishInGamePuzzleVibrateEvent(int level) => _puzzleVibrate.OnNext(level);
    public void PublishInGameEffectEvent(InGameEffectEventType type) => _effectEvent.OnNext(type);

    protected override void OnDestroy()
    {
        _pausePoint.Dispose();
        _screenFlash.Dispose();
        _puzzleVibrate.Dispose();
        _effectEvent.Dispose();
    }
}
