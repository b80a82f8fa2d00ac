using System.Globalization;

namespace Ostra.Stores;

// The rewards of finished missions.
partial class MissionStore
{
    readonly MissionRewardDesk _rewardDesk = new(mission => RewardEntryFactory.Create(mission.ItemDto, new(mission.Category switch
    {
        MissionCategory.Limited => RewardRoute.MissionLimitedReward,
        MissionCategory.Main => RewardRoute.MissionMainReward,
        _ => RewardRoute.MissionDailyReward,
    }, [(int)mission.Category, mission.MissionDetailId]), mission.ValidateId,
    item => RequestCounter.Name(RewardKeyFactory.ForMissionReward(mission.Category, mission.MissionDetailId, item),
        DateAPI.Get()!.LastUpdateDailyMissionTime)));

    public Task<MissionHaul> ReceiveAsync(MissionItemDto mission) => ReceiveAsync(() => [mission]);

    /// <summary>Everything that can be received in a list, also what opens by it.</summary>
    public Task<MissionHaul> ReceiveAllAsync(MissionCategory category) =>
        ReceiveAsync(() => _missions[category].Where(mission => mission.IsActive));

    /// <summary>Those of campaigns that were done when the screen was opened, and what opens by them.</summary>
    public async Task<MissionHaul> ReceiveCompletedAsync()
    {
        var haul = await _rewardDesk.ReceiveAsync(FindCompletedLimitedMissions, mission =>
        {
            OnRecordReceipt(new(mission));
            PlayerMissionAPI.SaveMissions(mission.Category);
        });
        // What couldn't be received is tried again next time.
        if (haul is { Failure: null, Items.Count: > 0 }) PlayerMissionAPI.RetireEndedLimitedMissions();
        Refresh();
        return haul;
    }

    async Task<MissionHaul> ReceiveAsync(Func<IEnumerable<MissionItemDto>> source)
    {
        var haul = await _rewardDesk.ReceiveAsync(source, mission =>
        {
            // Not over the bus: who leaves the screen meanwhile takes its listeners along, and the reward would wait a second time.
            OnReceive(new(mission, SendLog: false));
            PlayerMissionAPI.SaveMissions(mission.Category);
        });
        // One message for the whole run.
        if (haul.Missions.Count > 0) ActionLog.Send(ActionLogType.ReceiveMissionReward, [.. haul.Missions.Select(mission =>
            string.Create(CultureInfo.InvariantCulture, $"{mission.Category},{mission.MissionDetailId}"))]);
        return haul;
    }
}
