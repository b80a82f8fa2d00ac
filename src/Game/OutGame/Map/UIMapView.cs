using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Map;

/// <summary>The buttons around the map, with badges for what waits behind them.</summary>
public sealed partial class UIMapView : SimpleViewBase
{
    const int CountLimit = 99;

    CommonButton _missionButton = null!, _announceButton = null!, _giftBoxButton = null!, _mapSelectButton = null!;
    Node _missionNotificationObject = null!, _missionLimitedObject = null!, _mapEffectArea = null!;
    Text _missionNotificationText = null!;
    Noti _announceNoti = null!, _giftBoxNoti = null!;
    TutorialShowView _tutorialShowView = null!;
    EventBannerAreaView _eventBannerAreaView = null!;

    public override void Setup()
    {
        _announceButton.WhenTapped(() => EventBus.Instance.Publish(new OpenAnnounceListAction()), SoundCatalogue.Se.Pop);
        _giftBoxButton.WhenTapped(() => EventBus.Instance.Publish(new GiftBoxRefreshAction()), SoundCatalogue.Se.Pop);
        _missionButton.WhenTapped(() => SceneNavigator.ChangeScene(new MissionSceneContext(MissionCategory.Daily, 0)), SoundCatalogue.Se.Pop);
        _mapSelectButton.WhenTapped(() => EventBus.Instance.Publish(new ShowCountrySelectAction()), SoundCatalogue.Se.Pop);
        BindFeatures();
        BindSelection();
        BindNews();

        var missions = MissionStore.Instance;
        missions.TotalReceivable.Subscribe(count =>
        {
            _missionNotificationObject.Active = count > 0 && Scenes.Exists(SceneNames.OutGameMission);
            _missionNotificationText.Value = count > CountLimit ? $"{CountLimit}+" : $"{count}";
        }).AddTo(this);
        missions.HasLimitedMissions.Subscribe(hasLimited => _missionLimitedObject.Active = hasLimited
            && Scenes.Exists(SceneNames.OutGameMission)).AddTo(this);
        GiftBoxStore.Instance.UnreceivedCount.Subscribe(_giftBoxNoti.SetNoti).AddTo(this);
        GiftBoxStore.Instance.RefreshedList.Subscribe(gifts => Open<GiftBoxPopup>().Setup(gifts)).AddTo(this);
        MapStore.Instance.RaidEventResourceLoaded.Subscribe(ShowEditionEffect).AddTo(this);

        EventBus.Instance.Publish(new FindUnlockableCountryAction(false));
    }

    void BindNews()
    {
        var news = AnnounceStore.Instance;
        news.HasUnread.Subscribe(_announceNoti.SetNoti).AddTo(this);
        news.ListOpened.Subscribe(announces =>
        {
            var popup = Open<AnnounceListPopup>();
            popup.SetUp(announces);
            popup.OnClose.Subscribe(_ => EventBus.Instance.Publish(new CloseAnnounceListAction())).AddTo(popup);
        }).AddTo(this);
    }

    void ShowEditionEffect(EditionBaseEntity edition)
    {
        var path = edition.MapEffectPath;
        if (path is not ("" or AppConstants.UnsetText)) ResourceLoader.LoadMapEffectTemplate(path)?.Create(_mapEffectArea);
    }
}
