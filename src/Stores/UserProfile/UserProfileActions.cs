using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The actions of screens that deal with profiles. Exceptions reach the calling screen.</summary>
public static class UserProfileActions
{
    static EventBus Bus => EventBus.Instance;

    public static void RefreshMyProfile() => Bus.Publish(new ReloadProfileAction());

    /// <summary>Checks a name. The result has been published when this returns.</summary>
    public static void ValidateUserName(string userName) => Bus.Publish(new ValidateNicknameAction(userName));

    /// <summary>Loads another player's profile. Their deck is loaded first, because the profile contains it.</summary>
    public static async Task LoadProfileAsync(string displayableUserId, CancellationToken cancellation)
    {
        await Bus.PublishAsync(new LoadUserDeckAction(displayableUserId), cancellation);
        await Bus.PublishAsync(new FetchOtherUserProfileAction(displayableUserId), cancellation);
    }

    public static Task ChangeUserNameAsync(string userName, CancellationToken cancellation) =>
        Bus.PublishAsync(new ChangeNicknameAction(userName), cancellation);
    public static Task ChangeThumbnailAsync(string thumbnailId, CancellationToken cancellation) =>
        Bus.PublishAsync(new ChangeThumbnailAction(thumbnailId), cancellation);
    public static Task ChangeTitleAsync(int titleId, CancellationToken cancellation) =>
        Bus.PublishAsync(new ChangeTitleAction(titleId), cancellation);

    /// <summary>Sends the profile and the deck that other players see.</summary>
    public static Task UploadProfileDeckAsync(CancellationToken cancellation) =>
        Bus.PublishAsync(new SyncProfileAndDeckAction(), cancellation);

    /// <summary>Sends a new player's profile after their first login.</summary>
    public static Task SyncUserInformationAsync(CancellationToken cancellation) =>
        Bus.PublishAsync(new RegisterInitialProfileAction(), cancellation);
    public static Task UpdateUserInformationAsync(CancellationToken cancellation) =>
        Bus.PublishAsync(new SyncProfileAction(), cancellation);
    public static Task AddExpAsync(int exp, CancellationToken cancellation) => Bus.PublishAsync(new AddPlayerExpAction(exp), cancellation);

    /// <param name="score">The score of the hideout.</param>
    public static Task UpdateScoreAsync(int score, CancellationToken cancellation) =>
        Bus.PublishAsync(new UpdateLayoutScoreAction(score), cancellation);
}
