/*
 * Shows a footprint at once or through its clip, whose length MapView uses to time the next
 * footprint.
 */
using Shared.Audio;

namespace Ostra.OutGame.Map;

/// <summary>One footprint of the way to the next spot.</summary>
public sealed class RoadPointView : Component
{
    public const string ShowAnimationKey = "Show";

    Node _point = null!, _pointShadow = null!;
    [States(ShowAnimationKey)]
    ClipPlayer _animation = null!;

    public void ShowPoint(bool isShown) => _point.Active = _pointShadow.Active = isShown;
    public void ShowPointAnimation(Action? ended) => _animation.Play(ShowAnimationKey, ended);
    /// <summary>
    /// An unknown state counts as 0 seconds, so the next footprint would follow without delay.
    /// </summary>
    public float GetAnimeTime(string state) => _animation[state]?.Length ?? 0;
    public void PlaySE() => AnimationSoundEffectEvent.PlayOnFreeChannel(SoundCatalogue.Se.Map.MapSteps);
}
