using Ostra.OutGame.Mission.View;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.MiniGames;

/// <summary>The missions of one mini-game: daily ones and permanent ones.</summary>
public sealed class MiniGameMissionBaseView : MiniGameMenuView
{
    const string Texts = "mini-game-mission-";
    const float OffAlpha = .5f;

    Image _headerImage = null!;
    Text _emptyText = null!, _statsText = null!;
    CommonButton _backButton = null!, _allReceiveButton = null!;
    CanvasGroup _allReceiveButtonCanvasGroup = null!;
    TabStrip _tabs = null!;
    CommonToggle _mainTab = null!;
    Noti _dailyNotification = null!, _mainNotification = null!;
    Node _bestScoreObj = null!, _clearStageObj = null!;
    MissionItemListController _missionItemListController = null!;
    MissionCategory _category;

    static MiniGameMissionStore Store => MiniGameMissionStore.Instance;
    IReadOnlyList<MissionItemDto> Missions => _category == MissionCategory.Main ? Store.MainMissions : Store.DailyMissions;
    IEnumerable<MissionItemDto> ActiveMissions => Missions.Where(mission => mission.IsActive);

    public override void Setup()
    {
        _emptyText.Value = LocalizedText.Get(Texts + "non-mission");
        _backButton.Setup(SoundCatalogue.Se.Close);
        _backButton.OnClickOnce.Subscribe(_ => GoToMiniGame()).AddTo(this);
        _allReceiveButton.WhenTapped(() => Receive(() => ActiveMissions), SoundCatalogue.Se.Getall);
        _tabs.Opened.Subscribe(tab => ShowCategory((MissionCategory)tab, playAnimation: false)).AddTo(this);

        Store.DailyClaimableCount.Subscribe(_dailyNotification.SetNoti).AddTo(this);
        Store.MainClaimableCount.Subscribe(_mainNotification.SetNoti).AddTo(this);
        Store.HeaderShown.Subscribe(header =>
        {
            ApplyScreenDto(header);
            ShowCategory(header.Category, playAnimation: true);
        }).AddTo(this);
        Store.Unavailable.Subscribe(ShowFailure).AddTo(this);

        _missionItemListController.OnShown.Where(mission => mission.IsNew)
            .Subscribe(mission => EventBus.Instance.Publish(new MarkMiniGameMissionShownAction(mission))).AddTo(this);
        _missionItemListController.OnSelectDefendChattering.Subscribe(row =>
        {
            if (row.Data.IsClaimable) Receive(() => [row.Data]);
            else GoToMiniGame();
        }).AddTo(this);
    }

    void ApplyScreenDto(MiniGameMissionSummaryDto header)
    {
        _headerImage.Sprite = ResourceLoader.LoadMiniGameBanner(header.HeaderImageName);
        var isNuts = header.MiniGameType == MiniGameType.Nuts;
        _clearStageObj.Active = isNuts;
        _bestScoreObj.Active = !isNuts;
        _mainTab.SetLabel(LocalizedText.Get(Texts + (isNuts ? "tab-total" : "tab-best-score")));
        var limit = MiniGameConstants.GetInt("nuts_limit_stage_number");
        var clearCount = limit < header.ClearCount ? $"{limit:N0}+" : $"{header.ClearCount:N0}";
        _statsText.Value = isNuts ? clearCount : $"{header.BestScore:N0}";
    }

    void ShowCategory(MissionCategory category, bool playAnimation)
    {
        _category = category;
        _tabs.Open((int)category);
        Store.Reload();
        var open = ActiveMissions.ToList();
        _missionItemListController.Open(MissionUIView.Order(open), playAnimation);
        _emptyText.Node.Active = open.Count == 0;
        var canReceive = open.Exists(mission => mission.IsClaimable);
        _allReceiveButton.SetInteractable(canReceive);
        _allReceiveButtonCanvasGroup.Alpha = canReceive ? 1 : OffAlpha;
    }

    void Receive(Func<IEnumerable<MissionItemDto>> missions) => Node.Run(async () =>
    {
        var haul = await DelayedLoadingScreen.CoverAsync(Store.ReceiveAsync(missions));
        if (!Node.IsAlive()) return;
        ShowCategory(_category, playAnimation: false);
        if (haul.Failure is { } failure) await ErrorPopupUtility.ShowPopupAsync(failure.Title, failure.Message, PopupTexts.Ok);
        if (haul.Items.Count > 0) AppServices.PopupProvider.Provide<ReceivedItemPopup>().Setup(haul.Items, "");
    });

    static void ShowFailure(MiniGameUnavailableReason reason)
    {
        if (reason == MiniGameUnavailableReason.NonTargetBaseData)
        {
            GoToMiniGameTop();
            return;
        }
        var (title, message) = reason == MiniGameUnavailableReason.Maintenance
            ? (Texts + "failure-reason-popup-title", Texts + "failure-reason-popup-description-for-maintenance")
            : (Texts + "error-popup-unknown-error-title", Texts + "error-popup-unknown-error-description");
        var popup = Notices.TellWithClose(LocalizedText.Get(title), LocalizedText.Get(message));
        popup.CloseButtonInput.OnClickOnce.Subscribe(_ => GoToMiniGameTop()).AddTo(popup);
    }

    static void GoToMiniGameTop() => SceneNavigator.GoBack(new MiniGameTopSceneContext());
    static void GoToMiniGame() => SceneNavigator.GoBack(new MiniInGameTopSceneContext(Store.MiniGameId));
}
