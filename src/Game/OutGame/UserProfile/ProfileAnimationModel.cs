namespace Ostra.OutGame.UserProfile.View;

/// <summary>The animations with which the parts of the profile appear and disappear.</summary>
public sealed class ProfileAnimationModel : LazySingleton<ProfileAnimationModel>
{
    public const string ShowAnimationKey = "Show", HideAnimationKey = "Hide";

    IReadOnlyList<ClipPlayer> _animations = [];

    public void SetAnimations(IReadOnlyList<ClipPlayer> animations) => _animations = animations;

    public Task PlayDisplayAnimations(bool isActive, CancellationToken cancellation)
    {
        var clip = isActive ? ShowAnimationKey : HideAnimationKey;
        return Task.WhenAll(_animations.Where(part => part.IsAlive()).Select(part => part.PlayAsTask(clip, cancellation)));
    }
}
