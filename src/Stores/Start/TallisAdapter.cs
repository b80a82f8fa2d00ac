using Shared.Utility;
using SharedOutGame.Common;
using SharedOutGame.Tallis;

namespace Ostra;

/// <summary>
/// Gives the session gate (<see cref="TallisClient"/>), which decides whether the player can continue, the
/// data that it needs from the game. All values are read again whenever it asks for them.
/// </summary>
public sealed class TallisAdapter : IInAppDateAdapter, IValidateInterruptionAdapter
{
    readonly IBanListSource[] _banLists = [new MasterBanListSource()];

    public ServerTimeApiSettings ServerTimeApiSettings => new(
        Deployment.Get("time.address") + "/api/kapwe", "mn", "prs", "st", BlockSizeFactor: 8, Deployment.Get("time.key"),
        Deployment.Get("time.iv"), TimeSpan.Zero);

    public TimeSpan DateResetTime => TimeSpan.FromHours(CommonConstants.GetInt("date_reset_hour"));
    public DateTime Now => TimeUtility.Now;
    public string DateFormat => TimeUtility.DateFormat;
    public DateTime NextDateUpdateAt => TimeUtility.Parse(DateAPI.Get()?.NextDateUpdateAt ?? AppConstants.UnsetText);

    /// <summary>The lowest version that may be used. 0.0.0 if the master data doesn't require one.</summary>
    public AppVersion RequiredAppVersion
    {
        get
        {
            var required = AppVersionMasterAPI.GetGameVersion()?.MinVersionAndroid;
            return required is null or "" or "null" ? new(0, 0, 0) : AppVersion.Parse(required);
        }
    }

    public string UserId => AccountAPI.GetDisplayableUserId();
    public IEnumerable<IBanListSource> BanListSources => _banLists;

    public void ReceiveServerTime(DateTime serverTime) => TimeUtility.SetServerTime(TimeUtility.ToSeconds(serverTime));

    public void SetNextDateUpdateAt(DateTime date) => DateAPI.SetNextDateUpdate(date);

    sealed class MasterBanListSource : IBanListSource
    {
        public IEnumerable<IBannedUserData> Entries => DataContainers.Instance.Outgame.BanUsersList.OrEmpty();
    }
}
