/*
 * Reads and changes the single account record of the player. The getters never create it: without
 * a record they return empty text, 0 or false. The setters go through Change, which creates the
 * record if needed, applies the change and saves it.
 */
namespace Ostra;

/// <summary>The player's account: credentials for the backend, and what others know the player by.</summary>
public static class AccountAPI
{
    public static PlayerAccountRecord? Get() => Player.PlayerAccount;
    public static string GetUserId() => Get()?.UserId ?? "";
    public static string GetLoginToken() => Get()?.LoginToken ?? "";
    public static string GetDisplayableUserId() => Get()?.DisplayableUserId ?? "";
    public static string GetNickName() => Get()?.NickName ?? "";
    public static string GetLastLoginAt() => Get()?.LastLoginAt ?? "";
    public static string GetGameStartAt() => Get()?.GameStartAt ?? "";
    public static string GetLastLoginInterval() => Get()?.LastLoginInterval ?? "";
    public static int GetFriendCount() => Get()?.FriendCount ?? 0;
    public static bool IsAgreedServiceTerms() => Get()?.IsAgreeServiceTerms ?? false;
    /// <summary>
    /// The two limits come from the game's constants, not from the account, so they don't depend on
    /// a record.
    /// </summary>
    public static int GetFriendCountMax() => CommonConstants.GetInt("friend_count_max");
    public static int GetUserNameMaxLetterCount() => CommonConstants.GetInt("user_name_max_letter_count");

    /// <summary>
    /// Can be called repeatedly, as an existing record is left alone. The texts start empty, so the
    /// getters give the same results before and after.
    /// </summary>
    public static void Initialize()
    {
        if (Player.PlayerAccount is not null) return;
        Player.PlayerAccount = new()
        {
            Id = 1, UserId = "", LoginToken = "", DisplayableUserId = "", NickName = "", LastLoginAt = "", GameStartAt = "",
            LastLoginInterval = "",
        };
        Player.SavePlayerAccount();
    }

    public static void AgreeServiceTerms() => Change(account => account.IsAgreeServiceTerms = true);

    /// <summary>
    /// Both values are set in one change, so they are saved together.
    /// </summary>
    public static void SetCredentials(string userId, string loginToken) => Change(account =>
    {
        account.UserId = userId;
        account.LoginToken = loginToken;
    });

    public static void SetNickName(string nickName) => Change(account => account.NickName = nickName);

    /// <summary>
    /// Leaves the same empty text that the getter returns without a record.
    /// </summary>
    public static void ForgetLastLoginInterval() => Change(account => account.LastLoginInterval = "");

    /// <summary>Stores the profile that the backend has sent. New friends count for the friends mission.</summary>
    public static void SetProfile(string displayableUserId, string nickName, string lastLoginAt, string gameStartAt, int friendCount,
        string lastLoginInterval) =>
        Store.InTransaction(() =>
        {
            Change(account =>
            {
                account.DisplayableUserId = displayableUserId;
                account.NickName = nickName;
                account.LastLoginAt = lastLoginAt;
                account.GameStartAt = gameStartAt;
                account.LastLoginInterval = lastLoginInterval;
                account.FriendCount = friendCount;
            });
            // Takes the total number of friends, not the number of new ones: going from 3 to 5
            // friends passes 5. It runs in the same transaction as the change of the profile.
            PlayerMissionAPI.RaiseProgressTo(MissionKeys.Friend, friendCount);
        });

    /// <summary>
    /// Initialize has to come first, because the change is applied to the record directly and needs
    /// one that isn't null.
    /// </summary>
    static void Change(Action<PlayerAccountRecord> change)
    {
        Initialize();
        change(Player.PlayerAccount!);
        Player.SavePlayerAccount();
    }
}
