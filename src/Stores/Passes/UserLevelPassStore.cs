using Shared.Utility;
using static Ostra.PassTrack;

namespace Ostra.Stores;

/// <summary>Rewards for the player's own level. Once the player has received all rewards of a pass, the next one begins.</summary>
public sealed partial class UserLevelPassStore : LazySingleton<UserLevelPassStore>, IStore
{
    int _displayedId;
    bool _isPreviewing, _isFirstToday;

    public Signal<Unit> ReceiveFailed { get; } = new();
    /// <summary>The state of the current pass for the button in the player's profile; null if the pass isn't open.</summary>
    public Signal<UserLevelPassHeader?> MapHeader { get; } = new();
    public Signal<Unit> Unavailable { get; } = new();
    public Signal<IReadOnlyList<RewardItemDto>> Received { get; } = new();
    public Signal<Unit> BuyFailed { get; } = new();
    public Signal<(int Price, string PassName)> BuyConfirm { get; } = new();
    public Signal<(UserLevelPassHeader Header, IReadOnlyList<UserLevelPassLevelRow> Levels)> PassView { get; } = new();
    public Signal<(string CurrentName, string NextName)> PassAdvanced { get; } = new();
    public Signal<(string CurrentName, string NextName)> FreeTrackDone { get; } = new();
    public Signal<Unit> FreeTrackDoneNoNext { get; } = new();
    public Signal<string> AllReceived { get; } = new();
    public Signal<Unit> NoNextWhilePreviewing { get; } = new();
    public Signal<string> NextLockedNotPremium { get; } = new();
    public Signal<string> NextLockedPremium { get; } = new();

    public int Price { get; private set; }
    public int IapId { get; private set; }
    public static bool IsMaintenance => CommonConstants.GetInt("is_player_pass_maintenance") == 1;

    public void Initialize()
    {
        var lastVisit = StatusAPI.GetStatus()?.UserLevelPassDailyAccessDate ?? AppConstants.UnsetText;
        _isFirstToday = TimeUtility.HasDayChangedSince(TimeUtility.ParseToSeconds(lastVisit));
        _displayedId = Current.UserLevelPassId;
        _isPreviewing = false;
        UserLevelPassAPI.SetAllNew(false);
        if (IsDone(Current)) AdvanceToNextPass();
        else Publish();
    }

    public void RegisterActions(EventBus bus)
    {
        bus.RegisterAsync<ReceiveUserLevelPassRewardAction>(OnReceiveAsync);
        bus.RegisterAsync<ReceiveAllUserLevelPassRewardsAction>(OnReceiveAllAsync);
        bus.RegisterAsync<BuyUserLevelPassPremiumAction>(OnBuyAsync);
        bus.Register<ShowUserLevelPassBuyConfirmAction>(OnShowBuyConfirm);
        bus.Register<CheckUserLevelPassProgressAction>(OnCheckProgress);
        bus.Register<ShiftUserLevelPassViewAction>(OnShift);
        bus.Register<LoadUserLevelPassHeaderAction>(OnLoadHeader);
        // No screen publishes these actions at present.
        bus.Register<ShowUserLevelPassNoticeAction>(action => ShowNotice(action.AfterReceive));
        bus.Register<UnlockUserLevelPassPremiumAction>(OnUnlockPremium);
    }

    public void StartScreen()
    {
        EventBus.Instance.Publish(new ShowTutorialAction(TutorialType.UserLevelPassTutorial));
        // If the player has received everything, Initialize has already told them.
        if (_isFirstToday && !IsDone(Current)) ShowNotice(afterReceive: false);
    }

    // What the screen shows

    static PlayerUserLevelPassRecord Current => UserLevelPassAPI.GetCurrent();
    static string NameOf(int passId) => UserLevelPassMasterAPI.GetPass(passId)?.Name ?? "";
    static bool IsPremium(int passId) => UserLevelPassAPI.GetPass(passId) is { IsPremium: true };

    static PassRewardState StateOf(UserLevelPassRewardEntity reward)
    {
        if (reward.UserLevelPassRewardType == Premium && !IsPremium(reward.UserLevelPassId)) return PassRewardState.Lock;
        if (StatusAPI.GetLevel() < reward.Level) return PassRewardState.None;
        var isReceived = UserLevelPassAPI.GetReward(reward.UserLevelPassRewardId) is { IsReceived: true };
        return isReceived ? PassRewardState.Received : PassRewardState.Receivable;
    }

    static bool IsTrackReceived(int passId, int track) =>
        UserLevelPassMasterAPI.GetRewardsOfPass(passId).Where(reward => reward.UserLevelPassRewardType == track)
            .All(reward => StateOf(reward) == PassRewardState.Received);

    static bool IsDone(PlayerUserLevelPassRecord pass) =>
        pass.IsPremium && IsTrackReceived(pass.UserLevelPassId, Free) && IsTrackReceived(pass.UserLevelPassId, Premium);

    /// <summary>The pass on the screen: the player's current one, unless they have turned to another.</summary>
    int ShownId => _isPreviewing ? _displayedId : Current.UserLevelPassId;

    void Publish()
    {
        _displayedId = ShownId;
        if (BuildHeader(ShownId) is { } header) PassView.Publish((header, BuildLevels(ShownId)));
        else Unavailable.Publish();
        _isPreviewing = false;
    }

    static List<UserLevelPassLevelRow> BuildLevels(int passId)
    {
        var reached = UserLevelPassMasterAPI.GetReachedRewardLevel(passId, StatusAPI.GetLevel());
        var last = UserLevelPassMasterAPI.GetMaxRewardLevel(passId);
        return
        [
            .. UserLevelPassMasterAPI.GetRewardsOfPass(passId).GroupBy(reward => reward.Level)
                .Select(level => new UserLevelPassLevelRow(level.Key, level.Key == last, reached >= level.Key, level.Key < reached,
                    Cell(level, Free), Cell(level, Premium))),
        ];
    }

    static UserLevelPassRewardDto Cell(IGrouping<int, UserLevelPassRewardEntity> level, int track)
    {
        var reward = level.FirstOrDefault(reward => reward.UserLevelPassRewardType == track);
        if (reward is null) return new(level.Key, 0, new(), 0, 0, PassRewardState.None, level.First().UserLevelPassId);
        return new(level.Key, reward.UserLevelPassRewardId, RewardLookup.BuildDisplayRecord((ItemType)reward.Type, reward.ItemId),
            reward.Amount, reward.ValidateId, StateOf(reward), reward.UserLevelPassId);
    }

    UserLevelPassHeader? BuildHeader(int passId)
    {
        if (UserLevelPassMasterAPI.GetPass(Current.UserLevelPassId) is not { } own) return null;
        Price = IapProductAPI.GetPrice(own.IapId);
        IapId = own.IapId;
        var level = StatusAPI.GetLevel();
        var exp = StatusAPI.GetExp();
        var reached = UserLevelPassMasterAPI.GetReachedRewardLevel(passId, level);
        var next = UserLevelPassMasterAPI.GetNextRewardLevel(passId, level);
        var from = UserLevelMasterAPI.GetNeedExp(reached);
        var to = UserLevelMasterAPI.GetNeedExp(next);
        var hasNext = next > reached;
        var expToNext = hasNext ? Math.Max(0, to - exp) : 0;
        var progress = hasNext && to > from ? Math.Clamp((float)(exp - from) / (to - from), 0, 1) : 1;
        var receivable = UserLevelPassMasterAPI.GetRewardsOfPass(passId).Count(reward => StateOf(reward) == PassRewardState.Receivable);
        return new(passId, reached, level, NextLevel: hasNext ? next : reached, expToNext, receivable, IsPremium(passId), Price,
            IsMaintenance, progress,
            IsCompleted: !hasNext && UserLevelPassMasterAPI.GetLatestPass()?.UserLevelPassId == Current.UserLevelPassId);
    }

    void OnLoadHeader(LoadUserLevelPassHeaderAction action)
    {
        if (IsMaintenance) return;
        var id = Current.UserLevelPassId;
        var isOpen = UserLevelPassMasterAPI.GetPass(id) is { } pass && TimeUtility.IsWithinPeriod(pass.StartDate, pass.EndDate);
        MapHeader.Publish(isOpen ? BuildHeader(id) : null);
    }

    // Moving between the passes

    void AdvanceToNextPass()
    {
        var done = Current.UserLevelPassId;
        if (UserLevelPassMasterAPI.GetPassAfter(done) is null)
        {
            AllReceived.Publish(NameOf(done));
            Publish();
            return;
        }
        UserLevelPassAPI.StartNextPass();
        _displayedId = Current.UserLevelPassId;
        PassAdvanced.Publish((NameOf(done), NameOf(_displayedId)));
        Publish();
    }

    void OnCheckProgress(CheckUserLevelPassProgressAction action)
    {
        if (IsDone(Current)) AdvanceToNextPass();
        else ShowNotice(afterReceive: true);
    }

    void OnShift(ShiftUserLevelPassViewAction action)
    {
        if (_isPreviewing) return;
        if (action.Offset > 0 && _displayedId >= Current.UserLevelPassId)
        {
            _isPreviewing = true;
            ShowNotice(afterReceive: false);
            return;
        }
        var target = action.Offset > 0 ? UserLevelPassMasterAPI.GetPassAfter(_displayedId) : UserLevelPassMasterAPI.GetPassBefore(_displayedId);
        if (target is null) return;
        _displayedId = target.UserLevelPassId;
        _isPreviewing = true;
        Publish();
    }

    void ShowNotice(bool afterReceive)
    {
        var pass = Current;
        var following = UserLevelPassMasterAPI.GetPassAfter(pass.UserLevelPassId);
        var name = NameOf(pass.UserLevelPassId);
        var hasNext = following is not null;
        var next = following?.Name ?? "";
        if (IsDone(pass) && !hasNext) AllReceived.Publish(name);
        else if (!pass.IsPremium && IsTrackReceived(pass.UserLevelPassId, Free))
        {
            if (hasNext) FreeTrackDone.Publish((name, next));
            else FreeTrackDoneNoNext.Publish();
        }
        else if (!afterReceive && _isPreviewing)
        {
            if (!hasNext) NoNextWhilePreviewing.Publish();
            else if (pass.IsPremium) NextLockedPremium.Publish(next);
            else NextLockedNotPremium.Publish(next);
        }
        if (_isFirstToday && !afterReceive && !_isPreviewing)
            StatusAPI.SetUserLevelPassDailyAccessDate(TimeUtility.FormatDate(TimeUtility.NowSeconds));
        _isPreviewing = false;
    }
}
