using System.Globalization;

namespace Ostra.Stores;

// The rewards of finished missions.
partial class MissionStore
{
    readonly MissionRewardReceiver _rewardReceiver = new(RewardOf);

    static RewardEntry RewardOf(MissionItemDto mission)
    {
        var route = mission.Category switch
        {
            MissionCategory.Limited => RewardRoute.MissionLimitedReward,
            MissionCategory.Main => RewardRoute.MissionMainReward,
            _ => RewardRoute.MissionDailyReward,
        };
        return RewardEntryFactory.Create(mission.ItemDto, new(route, [(int)mission.Category, mission.MissionDetailId]), mission.ValidateId,
            item => RequestCounter.Name(RewardKeyFactory.ForMissionReward(mission.Category, mission.MissionDetailId, item),
                DateAPI.Get()!.LastUpdateDailyMissionTime));
    }

    public Task<ReceivedMissionRewards> ReceiveAsync(MissionItemDto mission) => ReceiveAsync(() => [mission]);

    /// <summary>Receives all rewards of a list, including those that are unlocked by that.</summary>
    public Task<ReceivedMissionRewards> ReceiveAllAsync(MissionCategory category) =>
        ReceiveAsync(() => _missions[category].Where(mission => mission.IsActive));

    /// <summary>Receives the rewards of completed campaign missions, also of those that this unlocks. Leaves out fuel and some tickets.</summary>
    public async Task<ReceivedMissionRewards> ReceiveCompletedAsync()
    {
        var haul = await _rewardReceiver.ReceiveAsync(FindCompletedLimitedMissions, mission =>
        {
            OnRecordReceipt(new(mission));
            PlayerMissionAPI.SaveMissions(mission.Category);
        });
        // What couldn't be received is tried again next time.
        if (haul is { Failure: null, Items.Count: > 0 }) PlayerMissionAPI.RetireEndedLimitedMissions();
        Refresh();
        return haul;
    }

    async Task<ReceivedMissionRewards> ReceiveAsync(Func<IEnumerable<MissionItemDto>> source)
    {
        var haul = await _rewardReceiver.ReceiveAsync(source, mission =>
        {
            // Called directly, not through the event bus: if the player leaves the screen
            // meanwhile, its handlers are gone, and the reward could be received again.
            OnReceive(new(mission, SendLog: false));
            PlayerMissionAPI.SaveMissions(mission.Category);
        });
        // One message for the whole run.
        if (haul.Missions.Count > 0) ActionLog.Send(ActionLogType.ReceiveMissionReward, [.. haul.Missions.Select(mission =>
            string.Create(CultureInfo.InvariantCulture, $"{mission.Category},{mission.MissionDetailId}"))]);
        return haul;
    }
}
