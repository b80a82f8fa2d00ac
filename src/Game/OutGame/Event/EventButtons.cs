using Ostra.OutGame.Map;
using Ostra.Stores;

namespace Ostra.OutGame.Event;

/// <summary>
/// The buttons around the home of an event: its bonuses, missions, rankings, stories and prizes, and what else is
/// going on in town. A template only contains those that its event needs. A button with nothing behind it is hidden.
/// </summary>
public sealed class EventButtons : Component
{
    CommonButton? _bonusButton, _missionButton, _exchangeButton, _rankingButton, _storyButton, _boxGachaButton;
    Image? _bonusThumb;
    Text? _bonusPercentText;
    float _bonusThumbChangeSpanSeconds = 3;
    Noti? _missionNoti, _boxGachaNoti;
    Node? _missionLimitedObject;
    MapLotteryButtonView? _mapLotteryButtonView;
    MapEventPassView? _eventPassView;
    MapCollectingView? _mapCollectingView;

    public void Setup(EventKind kind, int eventId)
    {
        var (exchange, prizeBox, hasPass) = kind switch
        {
            EventKind.Marathon when MarathonMasterAPI.GetMarathonEntity(eventId) is { } run =>
                (run.ExchangeId, run.BoxGachaId, run.IsEnableEventPass && !run.IsRevival),
            EventKind.Raid when RaidMasterAPI.GetRaidBase(eventId) is { } raid => (0, raid.BoxGachaId, true),
            EventKind.Idle when IdleEventAPI.GetEvent(eventId) is { } ride => (ride.ExchangeId, 0, true),
            _ => default,
        };
        SetupBonus(kind, eventId);
        SetupMissions();
        Open(_exchangeButton, exchange > 0, () => EventBus.Instance.Publish(new OpenExchangeAction(exchange)));
        Open(_rankingButton, EventPopups.HasRanking(kind, eventId), () => EventPopups.OpenRanking(kind, eventId));
        Open(_storyButton, true, () => EventPopups.OpenStories(kind, eventId));
        SetupPrizeBox(new(kind, eventId, prizeBox));
        _mapLotteryButtonView?.Setup();
        if (hasPass) _eventPassView?.Setup();
        else if (_eventPassView is { } pass) pass.Node.Active = false;
        if (_mapCollectingView is not { } finds) return;
        finds.Follow();
        EventBus.Instance.Publish(new ShowCollectingVipPanelAction());
    }

    void Open(CommonButton? button, bool isThere, Action open)
    {
        if (button is null) return;
        button.Node.Active = isThere;
        button.WhenTapped(open);
    }

    /// <summary>Shows the couriers with a bonus on the button, one after another.</summary>
    void SetupBonus(EventKind kind, int eventId)
    {
        var couriers = EventBonusCalculator.BonusOf(kind, eventId);
        Open(_bonusButton, couriers.Count > 0, () => EventPopups.OpenBonus(kind, eventId));
        if (_bonusThumb is null || couriers.Count == 0) return;
        Show(0);
        if (couriers.Count > 1)
            Observable.Interval(TimeSpan.FromSeconds(_bonusThumbChangeSpanSeconds)).Index().Subscribe(i => Show((i + 1) % couriers.Count))
                .AddTo(this);

        void Show(int i)
        {
            _bonusThumb.Sprite = ResourceLoader.LoadCharacterThumbSprite(couriers[i].UniqId, "default");
            if (_bonusPercentText is not null) _bonusPercentText.Value = TextFormat.Percent($"{EventBonusCalculator.ToPercent(couriers[i])}");
        }
    }

    void SetupMissions()
    {
        if (_missionButton is null) return;
        var missions = MissionStore.Instance;
        _missionButton.OnClickOnce.Subscribe(_ => SceneNavigator.ChangeScene(new MissionSceneContext(MissionCategory.Limited, 0)))
            .AddTo(this);
        missions.TotalReceivable.Subscribe(count => _missionNoti?.SetNoti(count)).AddTo(this);
        if (_missionLimitedObject is { } mark) missions.HasLimitedMissions.Subscribe(hasLimited => mark.Active = hasLimited).AddTo(this);
    }

    /// <summary>The badge shows how many draws the player can pay for.</summary>
    void SetupPrizeBox(PrizeBoxEvent box)
    {
        if (_boxGachaButton is null) return;
        _boxGachaButton.Node.Active = box.BoxGachaId > 0;
        _boxGachaButton.OnClickOnce.Subscribe(_ => box.GoToBox()).AddTo(this);
        var cost = BoxGachaAPI.GetBoxGachaCostEntity(box.BoxGachaId)?.CostItemVal ?? 0;
        EventPoints.Of(box.Kind, box.EventId).Subscribe(points => _boxGachaNoti?.SetNoti(BoxGachaMath.SafeDivide(points, cost)))
            .AddTo(this);
    }
}
