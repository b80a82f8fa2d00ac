namespace Ostra.OutGame.UserProfile.View;

/// <summary>How the parts of the profile come and go.</summary>
public sealed class ProfileAnimationModel : LazySingleton<ProfileAnimationModel>
{
    public const string ShowAnimationKey = "Show", HideAnimationKey = "Hide";

    IReadOnlyList<ClipPlayer> _animations = [];

    public void SetAnimations(IReadOnlyList<ClipPlayer> animations) => _animations = animations;

    public Task PlayDisplayAnimations(bool isActive, CancellationToken cancellation) =>
        Task.WhenAll(_animations.Where(part => part.IsAlive()).Select(part => part.PlayAsTask(isActive ? ShowAnimationKey : HideAnimationKey, cancellation)));
}
