using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Mission.View;

/// <summary>Three lists of missions. Those of campaigns are in groups, one of which can be open.</summary>
public sealed partial class MissionUIView : SimpleViewBase
{
    const float OffAlpha = .5f;

    CommonButton _backButton = null!, _allReceiveButton = null!;
    CanvasGroup _allReceiveButtonCanvasGroup = null!;
    TabStrip _tabs = null!;
    Noti _dailyNotification = null!, _mainNotification = null!, _limitedNotification = null!;
    Node _headerObject = null!, _headerLimitedObject = null!, _emptyMissionListTextObject = null!, _limitedTermObject = null!;
    Text _limitedTermText = null!, _receivedCountText = null!;
    Image _receivedGauge = null!;
    MissionItemListController _missionItemListController = null!;
    MissionLimitedListController _missionLimitedListController = null!;

    MissionCategory _category;
    /// <summary>The open campaign; 0 while the list of campaigns is shown.</summary>
    int _openGroup;
    bool _wasAsked;

    static MissionStore Store => MissionStore.Instance;

    public override void Setup()
    {
        _backButton.WhenTapped(OnBack, SoundCatalogue.Se.Close);
        _allReceiveButton.WhenTapped(ReceiveAll, SoundCatalogue.Se.Getall);
        _tabs.Opened.Subscribe(tab => ShowCategory((MissionCategory)tab, playAnimation: false, 0)).AddTo(this);
        Store.DailyReceivableCount.Subscribe(_dailyNotification.SetNoti).AddTo(this);
        Store.MainReceivableCount.Subscribe(_mainNotification.SetNoti).AddTo(this);
        Store.LimitedReceivableCounts.Subscribe(counts => _limitedNotification.SetNoti(counts.Values.Sum())).AddTo(this);

        Store.MissionListChanged.Where(_ => !_isReceiving).Subscribe(asked =>
        {
            // Only the first list comes in row by row.
            var isFirst = !_wasAsked;
            _wasAsked = true;
            ShowCategory(asked.Category, isFirst, asked.LimitedMissionId);
        }).AddTo(this);
        Store.CompletedMissionsShown.Take(1)
            .Subscribe(_ => Receive(Store.ReceiveCompletedAsync, CommonTexts.GetText("auto_receive_limited_mission"))).AddTo(this);

        _missionItemListController.OnShown.Where(mission => _wasAsked && mission.IsNew)
            .Subscribe(mission => EventBus.Instance.Publish(new MarkMissionSeenAction(mission))).AddTo(this);
        _missionItemListController.OnSelectDefendChattering.Subscribe(row => Act(row.Data)).AddTo(this);
        _missionLimitedListController.OnSelectDefendChattering.Subscribe(cell =>
        {
            AudioMixerOperator.PlaySe(SoundCatalogue.Se.Select);
            ShowCategory(MissionCategory.Limited, playAnimation: false, cell.Data.LimitedMissionId);
        }).AddTo(this);
        ShowCategory(MissionCategory.Daily, playAnimation: false, 0);
    }

    void OnBack()
    {
        if (_openGroup != 0) ShowCategory(MissionCategory.Limited, playAnimation: false, 0);
        else SceneNavigator.GoBack();
    }

    void ShowCategory(MissionCategory category, bool playAnimation, int limitedMissionId)
    {
        var isLimited = category == MissionCategory.Limited;
        _category = category;
        _openGroup = isLimited ? limitedMissionId : 0;
        _tabs.Open((int)category);
        _headerObject.Active = !isLimited;
        _headerLimitedObject.Active = isLimited;
        Store.Refresh();

        var isGroups = isLimited && _openGroup == 0;
        var missions = Missions().Where(mission => mission.IsActive && (_openGroup == 0 || mission.LimitedMissionId == _openGroup)).ToList();
        _missionItemListController.Node.Active = !isGroups;
        _missionLimitedListController.Node.Active = isGroups;
        var count = isGroups ? ShowGroups(missions, playAnimation) : missions.Count;
        if (!isGroups) _missionItemListController.Open(Order(missions), playAnimation);
        SetTerm(Store.LimitedMissionHeaders.FirstOrDefault(group => _openGroup != 0 && group.LimitedMissionId == _openGroup));

        _emptyMissionListTextObject.Active = count == 0;
        var received = missions.Count(mission => mission.IsReceived);
        _receivedCountText.Value = $"{received}/{missions.Count}";
        _receivedGauge.Fill = missions.Count == 0 ? 0 : (float)received / missions.Count;
        var canReceive = missions.Exists(mission => mission.IsClaimable);
        _allReceiveButton.SetInteractable(canReceive);
        _allReceiveButtonCanvasGroup.Alpha = canReceive ? 1 : OffAlpha;
    }

    IReadOnlyList<MissionItemDto> Missions() => _category switch
    {
        MissionCategory.Daily => Store.DailyMissions,
        MissionCategory.Main => Store.MainMissions,
        _ => Store.LimitedMissions,
    };

    /// <summary>Sorts missions: first those with a reward to collect, last those whose reward has been collected.</summary>
    public static IEnumerable<MissionItemDto> Order(IEnumerable<MissionItemDto> missions) =>
        missions
            .OrderBy(mission => mission.IsReceived)
            .ThenBy(mission => !mission.IsClaimable)
            .ThenBy(mission => mission.CurrentCount < 1)
            .ThenBy(mission => mission.CurrentCount);

    /// <param name="missions">The missions of groups that aren't shown are removed from this list.</param>
    /// <returns>The number of groups shown. A group without an end date disappears when all its rewards have been collected.</returns>
    int ShowGroups(List<MissionItemDto> missions, bool playAnimation)
    {
        var groups = Store.LimitedMissionHeaders.Where(group => group.EndDate != DateTime.MaxValue || HasRewardsLeft(group)).ToList();
        _missionLimitedListController.Open(groups, playAnimation);
        missions.RemoveAll(mission => !groups.Exists(group => group.LimitedMissionId == mission.LimitedMissionId));
        return groups.Count;

        bool HasRewardsLeft(LimitedMissionGroupDto group) =>
            missions.Count(mission => mission.LimitedMissionId == group.LimitedMissionId && mission.IsReceived) < group.MaxCount;
    }

    void SetTerm(LimitedMissionGroupDto? group)
    {
        _limitedTermText.Value = group is null ? "" : FormatTerm(group.StartDate, group.EndDate);
        _limitedTermObject.Active = _limitedTermText.Value.Length > 0;
    }

    /// <summary>Formats a period; empty if it has neither a start nor an end.</summary>
    public static string FormatTerm(DateTime start, DateTime end)
    {
        return (start == DateTime.MinValue, end == DateTime.MaxValue) switch
        {
            (true, true) => "",
            (true, false) => $"~ {Date(end, true)}",
            (false, true) => $"{Date(start, true)} ~",
            _ => $"{Date(start, false)} ~ {Date(end, true)}",
        };

        static string Date(DateTime date, bool withZone) => TimeUtility.FormatMonthDayTime(date, withZone);
    }
}
