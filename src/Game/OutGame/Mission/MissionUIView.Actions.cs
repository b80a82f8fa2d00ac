using Ostra.Stores;

namespace Ostra.OutGame.Mission.View;

/// <summary>This part: what the buttons of a mission do.</summary>
partial class MissionUIView
{
    RewardFlight _rewardFlight = null!;
    bool _isReceiving;

    void Act(MissionItemDto mission)
    {
        if (mission.CurrentCount >= mission.MaxCount) Receive(() => Store.ReceiveAsync(mission));
        else if (mission.RewardType == MissionRewardType.Video) Node.Run(() => WatchAsync(mission));
        else if (mission.DestScene == SceneNames.TwitterPostPage) Share(mission);
        else MissionRoutes.Follow(mission.DestScene);
    }

    void ReceiveAll() => Receive(() => Store.ReceiveAllAsync(_category));

    /// <summary>Opens the page for sharing the mission's text, which is URL-encoded already.</summary>
    static void Share(MissionItemDto mission)
    {
        App.Open(Deployment.Get("share.address") + mission.DestParam);
        EventBus.Instance.Publish(new CountMissionActionAction(mission, MissionKeys.TwitterPost));
    }

    async Task WatchAsync(MissionItemDto mission)
    {
        if (VipPassStore.Instance.CanSkipAds || await RewardedVideoAd.TryShowAsync(Node.Life))
            EventBus.Instance.Publish(new CountMissionActionAction(mission, ""));
    }

    void Receive(Func<Task<ReceivedMissionRewards>> receive, string caution = "") => Node.Run(async () =>
    {
        if (_isReceiving) return;
        // Don't update the list before the rewards have left it.
        _isReceiving = true;
        try
        {
            var offered = FindRewards();
            var haul = await DelayedLoadingScreen.CoverAsync(receive());
            if (!Node.IsAlive()) return;
            var received = haul.Items.SelectMany(item => offered.Where(reward => reward.Item == item.Thumbnail).Take(1));
            await _rewardFlight.FlyAsync(received, Node.Life);
            ShowCategory(_category, playAnimation: false, _openGroup);
            if (haul.Failure is { } failure) await ErrorPopupUtility.ShowPopupAsync(failure.Title, failure.Message, PopupTexts.Ok);
            if (haul.Items.Count == 0) return;
            // The explanation on the first visit comes first.
            await Wait.Until(() => !PopupProvider.Instance.HasPopup, Node.Life);
            AppServices.PopupProvider.Provide<ReceivedItemPopup>().Setup(haul.Items, caution);
        }
        finally
        {
            _isReceiving = false;
        }
    });

    /// <summary>Returns the visible rewards that can be collected, and their positions.</summary>
    List<(ThumbnailDto Item, Vector3 From)> FindRewards()
    {
        if (!_missionItemListController.Node.Active) return [];
        var rows = _missionItemListController.VisibleCells.Where(row => row.Mission!.IsClaimable);
        return [.. rows.Select(row => (row.Mission!.Thumbnail, row.RewardPosition))];
    }
}
