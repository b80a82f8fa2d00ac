using System.Globalization;
using Ostra.Data;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// The rewards of finished missions. A reward and the mark that it was received are kept in one moment, so that neither a lost
/// connection nor a game that ends costs the player anything or pays twice. What the backend doesn't grant stays where it is.
/// </summary>
partial class MissionStore
{
    bool _isReceiving;

    public Task<MissionHaul> ReceiveAsync(MissionItemDto mission) => ReceiveAsync(() => [mission], isAuto: false);

    /// <summary>Everything that can be received in a list, also what opens by it.</summary>
    public Task<MissionHaul> ReceiveAllAsync(MissionCategory category) => ReceiveAsync(() => _missions[category].Where(mission => mission.IsActive), isAuto: false);

    /// <summary>Those of campaigns that were done when the screen was opened.</summary>
    public Task<MissionHaul> ReceiveCompletedAsync() => ReceiveAsync(() => CompletedLimitedMissions, isAuto: true);

    /// <param name="source">Asked again after each round.</param>
    async Task<MissionHaul> ReceiveAsync(Func<IEnumerable<MissionItemDto>> source, bool isAuto)
    {
        // Two runs at once would ask for the same rewards.
        if (_isReceiving) return MissionHaul.None;
        _isReceiving = true;
        try
        {
            var run = new Run(isAuto);
            var tried = new HashSet<(int, int)>();
            while (source().Where(mission => mission.IsClaimable && tried.Add((mission.LimitedMissionId, mission.MissionDetailId))).ToList() is { Count: > 0 } waiting)
                foreach (var mission in waiting) await run.ReceiveAsync(mission);
            run.SendLogs();
            if (isAuto) Refresh();
            return new(run.Items, run.Failure);
        }
        finally
        {
            _isReceiving = false;
        }
    }

    sealed class Run(bool isAuto)
    {
        readonly List<string> _items = [], _missions = [];
        bool _isKnownTwice;

        public List<RewardItemDto> Items { get; } = [];
        public (string Title, string Message)? Failure { get; private set; }

        public async Task ReceiveAsync(MissionItemDto mission)
        {
            var reward = RewardOf(mission);
            try
            {
                if (RewardEntryFactory.IsServerCurrency(reward.Item.Type))
                {
                    CurrencyWalletStore.Instance.RegisterActions();
                    await EventBus.Instance.PublishAsync(new AcquireServerCurrencyAction([reward], IsSuppressErrorPopup: true, IsSendActionLog: false), CancellationToken.None);
                }
                RecordStore.Instance.Together(() =>
                {
                    ItemAcquisitionActions.NotifyAcquired([reward], isSendActionLog: false);
                    MarkReceived(mission);
                });
            }
            catch (DuplicateFreeCoinException twice)
            {
                // The player has it from an earlier try, and the words say when.
                (_isKnownTwice, Failure) = (true, (twice.Title, twice.Message));
                RecordStore.Instance.Together(() => MarkReceived(mission));
                return;
            }
            catch (Exception failure)
            {
                Log.Warning($"mission {mission.MissionDetailId} keeps its reward: {failure.Message}");
                if (!_isKnownTwice) Failure = (PopupTexts.Confirm, LocalizedText.Get("mission-ui-view-error-popup-message"));
                return;
            }
            _items.Add(string.Create(CultureInfo.InvariantCulture, $"{reward.Item.Type},{reward.Item.OptionId},{reward.Item.Amount},{reward.RouteKey.Type},{reward.RouteKey.IdText}"));
            Items.Add(new(mission.Thumbnail, reward.Item.Amount, mission.Text, GiftBoxStore.LimitBreaksOf(reward.Item)));
        }

        static RewardEntry RewardOf(MissionItemDto mission) => RewardEntryFactory.Create(mission.ItemDto, new(mission.Category switch
        {
            MissionCategory.Limited => RewardRoute.MissionLimitedReward,
            MissionCategory.Main => RewardRoute.MissionMainReward,
            _ => RewardRoute.MissionDailyReward,
        }, [(int)mission.Category, mission.MissionDetailId]), mission.ValidateId, item => RewardKeyFactory.ForMissionReward(mission.Category, mission.MissionDetailId, item));

        void MarkReceived(MissionItemDto mission)
        {
            var bus = EventBus.Instance;
            if (isAuto) bus.Publish(new RecordLimitedMissionReceiptAction(mission));
            else
            {
                bus.Publish(new ReceiveMissionAction(mission, SendLog: false));
                _missions.Add(string.Create(CultureInfo.InvariantCulture, $"{mission.Category},{mission.MissionDetailId}"));
            }
            bus.Publish(new SaveMissionsAction(mission.Category));
        }

        /// <summary>One message for the whole run.</summary>
        public void SendLogs()
        {
            if (_items.Count > 0) ActionLog.Send(ActionLogType.AcquireItem, _items);
            if (_missions.Count > 0) ActionLog.Send(ActionLogType.ReceiveMissionReward, _missions);
        }
    }
}
