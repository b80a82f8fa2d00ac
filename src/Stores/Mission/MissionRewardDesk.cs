using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// Hands out the rewards of finished missions. A reward and the mark that it was received are kept in one moment, so that neither a lost
/// connection nor a game that ends costs the player anything or pays twice. What the backend doesn't grant stays where it is.
/// </summary>
sealed class MissionRewardDesk(Func<MissionItemDto, RewardEntry> rewardOf)
{
    bool _isReceiving;

    /// <param name="source">Asked again after each round, for what has opened meanwhile.</param>
    /// <param name="markReceived">In the moment in which the player has it.</param>
    public async Task<MissionHaul> ReceiveAsync(Func<IEnumerable<MissionItemDto>> source, Action<MissionItemDto> markReceived)
    {
        // Two runs at once would ask for the same rewards.
        if (_isReceiving) return MissionHaul.None;
        _isReceiving = true;
        try
        {
            var run = new Run(rewardOf, markReceived);
            var tried = new HashSet<(int, int)>();
            while (source().Where(mission => mission.IsClaimable && tried.Add((mission.LimitedMissionId, mission.MissionDetailId)))
                .ToList() is { Count: > 0 } waiting)
                foreach (var mission in waiting) await run.ReceiveAsync(mission);
            return run.Finish();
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
        bool _isKnownTwice, _isOffline;

        public async Task ReceiveAsync(MissionItemDto mission)
        {
            var reward = rewardOf(mission);
            var isByBackend = RewardEntryFactory.IsServerCurrency(reward.Item.Type);
            // Each would keep the player waiting anew.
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
            catch (DuplicateFreeCoinException twice)
            {
                // The player has it from an earlier try, and the words say when.
                _isKnownTwice = true;
                _failure = (twice.Title, twice.Message);
                Take(mission, reward);
                return;
            }
            catch (Exception failure)
            {
                Log.Warning($"mission {mission.MissionDetailId} keeps its reward: {failure.Message}");
                _isOffline |= failure is BackendErrorException { IsRefused: false };
                if (!_isKnownTwice) _failure = (PopupTexts.Confirm, LocalizedText.Get("mission-ui-view-error-popup-message"));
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

        /// <summary>One message for the whole run.</summary>
        public MissionHaul Finish()
        {
            if (_log.Count > 0) ActionLog.Send(ActionLogType.AcquireItem, _log);
            return new(_items, _failure) { Missions = _missions };
        }
    }
}
