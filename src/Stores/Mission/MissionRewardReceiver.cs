using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// Hands out the rewards of finished missions. Each reward is saved in one transaction with the mark that it was received, so that
/// neither a lost connection nor a crash can lose or double it. If the backend can't grant a reward now, the player can receive it later.
/// </summary>
sealed class MissionRewardReceiver(Func<MissionItemDto, RewardEntry> rewardOf)
{
    bool _isReceiving;

    /// <param name="source">Returns the missions. It is called again after each round, as new ones may have been unlocked.</param>
    /// <param name="markReceived">Called in the transaction that gives the reward.</param>
    public async Task<ReceivedMissionRewards> ReceiveAsync(Func<IEnumerable<MissionItemDto>> source, Action<MissionItemDto> markReceived)
    {
        // Two runs at once would ask for the same rewards.
        if (_isReceiving) return ReceivedMissionRewards.None;
        _isReceiving = true;
        try
        {
            var run = new Run(rewardOf, markReceived);
            var tried = new HashSet<(int, int)>();
            while (true)
            {
                var waiting = source()
                    .Where(mission => mission.IsClaimable && tried.Add((mission.LimitedMissionId, mission.MissionDetailId))).ToList();
                if (waiting.Count == 0) return run.Finish();
                foreach (var mission in waiting) await run.ReceiveAsync(mission);
            }
        }
        finally
        {
            _isReceiving = false;
        }
    }

    sealed class Run(Func<MissionItemDto, RewardEntry> rewardOf, Action<MissionItemDto> markReceived)
    {
        readonly List<RewardItemDto> _items = [];
        readonly List<string> _log = [];
        readonly List<MissionItemDto> _missions = [];
        (string Title, string Message)? _failure;
        bool _wasAlreadyGranted, _isOffline;

        public async Task ReceiveAsync(MissionItemDto mission)
        {
            var reward = rewardOf(mission);
            var isByBackend = RewardEntryFactory.IsServerCurrency(reward.Item.Type);
            // Without a connection, each request would make the player wait again.
            if (isByBackend && _isOffline) return;
            try
            {
                if (isByBackend)
                {
                    await EventBus.Instance.PublishAsync(new AcquireServerCurrencyAction([reward], IsSuppressErrorPopup: true,
                        IsSendActionLog: false), CancellationToken.None);
                }
                Take(mission, reward);
            }
            catch (DuplicateFreeCoinException duplicate)
            {
                // The backend granted the reward in an earlier attempt. Show the exception's message, which says when that was.
                _wasAlreadyGranted = true;
                _failure = (duplicate.Title, duplicate.Message);
                Take(mission, reward);
                return;
            }
            catch (Exception failure)
            {
                Log.Warning($"the reward of mission {mission.MissionDetailId} could not be received: {failure.Message}");
                _isOffline |= failure is BackendErrorException { IsRefused: false };
                if (!_wasAlreadyGranted) _failure = (PopupTexts.Confirm, LocalizedText.Get("mission-ui-view-error-popup-message"));
                return;
            }
            _log.Add(reward.LogLine);
            _items.Add(new(mission.Thumbnail, reward.Item.Amount, mission.RewardName, GiftBoxStore.LimitBreaksOf(reward.Item)));
        }

        void Take(MissionItemDto mission, RewardEntry reward)
        {
            RecordStore.Instance.InTransaction(() =>
            {
                ItemAcquisitionActions.NotifyAcquired([reward], isSendActionLog: false);
                markReceived(mission);
            });
            _missions.Add(mission);
        }

        /// <summary>Returns the result, after sending one log message for the whole run.</summary>
        public ReceivedMissionRewards Finish()
        {
            if (_log.Count > 0) ActionLog.Send(ActionLogType.AcquireItem, _log);
            return new(_items, _failure) { Missions = _missions };
        }
    }
}
