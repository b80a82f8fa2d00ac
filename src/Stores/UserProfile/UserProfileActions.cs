using Shared.Utility;

namespace Ostra.Stores;

/// <summary>What screens do with profiles. Whatever fails reaches the screen that asked.</summary>
public static class UserProfileActions
{
    static EventBus Bus => EventBus.Instance;

    public static void RefreshMyProfile() => Bus.Publish(new ReloadProfileAction());

    /// <summary>The verdict is published when this returns.</summary>
    public static void ValidateUserName(string userName) => Bus.Publish(new ValidateNicknameAction(userName));

    /// <summary>The deck first: a profile without it isn't shown.</summary>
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

    /// <summary>What others see of the player's deck.</summary>
    public static Task UploadProfileDeckAsync(CancellationToken cancellation) =>
        Bus.PublishAsync(new SyncProfileAndDeckAction(), cancellation);

    /// <summary>After a new player's first sign-in.</summary>
    public static Task SyncUserInformationAsync(CancellationToken cancellation) =>
        Bus.PublishAsync(new RegisterInitialProfileAction(), cancellation);
    public static Task UpdateUserInformationAsync(CancellationToken cancellation) =>
        Bus.PublishAsync(new SyncProfileAction(), cancellation);
    public static Task AddExpAsync(int exp, CancellationToken cancellation) => Bus.PublishAsync(new AddPlayerExpAction(exp), cancellation);

    /// <param name="score">Of the hideout.</param>
    public static Task UpdateScoreAsync(int score, CancellationToken cancellation) =>
        Bus.PublishAsync(new UpdateLayoutScoreAction(score), cancellation);
}
