using Ostra.OutGame.UserProfile;
using Ostra.Stores;

namespace Ostra.OutGame.Footer;

/// <summary>The tabs at the bottom: crew, recruiting, map, market and hideout.</summary>
public sealed class FooterView : SimpleViewBase
{
    public const string ShowAnimationKey = "Show", WaitAnimationKey = "Wait", HideAnimationKey = "Hide";

    static readonly HashSet<string> CrewScenes =
    [
        SceneNames.OutGameCharacterLevelUpgrade, SceneNames.OutGameCharacterLimitBreakUpgrade, SceneNames.OutGameCharacterSkillUpgrade,
        SceneNames.OutGameSupportCardLevelUpgrade, SceneNames.OutGameSupportCardLimitBreakUpgrade,
    ];
    static readonly HashSet<string> MapScenes =
        [SceneNames.OutGameMission, SceneNames.OutGameTrainingStage, SceneNames.OutGameEventPass, SceneNames.OutGameCollecting,
            SceneNames.OutGameSpecialPage, SceneNames.RaidEventTop, SceneNames.IdleEventTop];
    /// <summary>Event scenes that take the place of the map: while one is open, the map's tab does nothing.</summary>
    static readonly HashSet<string> EventMaps = [SceneNames.MarathonEventMap, SceneNames.RaidEventTop, SceneNames.IdleEventTop];

    [States(ShowAnimationKey, WaitAnimationKey, HideAnimationKey)]
    ClipPlayer _animation = null!;
    List<FooterButtonView> _buttons = [];
    Camera _uiCamera = null!;
    TutorialShowView _tutorialShowView = null!;
    string _currentSceneName = "";
    bool _isLeaving;
    CompositeDisposable _tapSubscriptions = [];

    public override void Setup()
    {
        var footer = FooterStore.Instance;
        footer.SceneChanged.Subscribe(OnSceneChanged).AddTo(this);
        footer.AnimationRequested.Subscribe(_animation.Play).AddTo(this);
        footer.IsVisible.Subscribe(isVisible => _animation.Node.Active = isVisible).AddTo(this);
        footer.CameraDepth.Skip(1).Subscribe(depth => _uiCamera.Depth = (int)depth).AddTo(this);

        var badges = BadgeStore.Instance;
        badges.HasNewChara.Subscribe(isNew => SetBadge(SceneNames.OutGameCharacterTop, isNew)).AddTo(this);
        badges.HasNewGacha.Subscribe(isNew => SetBadge(SceneNames.OutGameGachaTop, isNew)).AddTo(this);
        badges.HasNewShopItem.Subscribe(isNew => SetBadge(SceneNames.OutGameShop, isNew)).AddTo(this);
        badges.Badges.Subscribe(all => SetBadge(SceneNames.Hideout, all.GetValueOrDefault(NotificationType.HasNewHideOutRewards)))
            .AddTo(this);
    }

    protected override void OnDestroy() => _tapSubscriptions.Dispose();

    void OnSceneChanged(string sceneName)
    {
        _currentSceneName = sceneName;
        SetupButtons(sceneName);
        if (sceneName == SceneNames.OutGameMap && !TutorialAPI.IsCompleted(TutorialType.SkillDeckTutorial))
            EventBus.Instance.Publish(new FooterTutorialTargetAction(FindButton(SceneNames.OutGameCharacterTop)?.Node, sceneName));
        if (sceneName == SceneNames.OutGameTutorialMap)
            TutorialStore.Instance.MapFieldReady.Take(1).Subscribe(_ => Node.Run(GuideFirstSteps)).AddTo(this);
    }

    /// <summary>Points new players to the tab for their current tutorial step: recruiting, or the crew.</summary>
    async Task GuideFirstSteps()
    {
        await FreeScreen.WaitAsync(Node.Life);
        switch (TutorialStore.Instance.Step.CurrentValue)
        {
            case TutorialStep.GachaChara or TutorialStep.GachaCard:
                _tutorialShowView.ShowTutorialMessagePopup(1, () => PointAt(SceneNames.OutGameGachaTop));
                break;
            case TutorialStep.Deck:
                _tutorialShowView.ShowTutorialMessagePopup(3, () => PointAt(SceneNames.OutGameCharacterTop));
                break;
        }
    }

    void PointAt(string tab)
    {
        if (FindButton(tab) is { } button)
            _tutorialShowView.ShowTutorialArrowPopupDelay(button.Node, () => ChangeScene(tab));
    }

    void SetupButtons(string sceneName)
    {
        _isLeaving = false;
        _tapSubscriptions.Dispose();
        _tapSubscriptions = [];
        var currentTab = ResolveTabScene(sceneName);
        foreach (var button in _buttons)
        {
            button.Setup(currentTab);
            _tapSubscriptions.Add(button.OnClickOnceEvent.Subscribe(tab => OnTap(tab)));
        }
    }

    void OnTap(string tab)
    {
        if (_isLeaving || TutorialStore.Instance.Step.CurrentValue != TutorialStep.Complete || IsSameTab(tab, _currentSceneName)) return;
        _isLeaving = true;
        Node.Run(() => LeaveAsync(tab));
    }

    /// <summary>Closes an open profile before it changes the scene.</summary>
    async Task LeaveAsync(string tab)
    {
        if (UserProfileSceneStarter.Instance is { } profile && profile.IsAlive()) await profile.PrepareUnloadSceneAsync(tab, Node.Life);
        ChangeScene(tab);
    }

    /// <summary>Returns the scene whose tab is highlighted: screens without a tab use the one through which they are reached.</summary>
    public static string ResolveTabScene(string sceneName)
    {
        if (CrewScenes.Contains(sceneName)) return SceneNames.OutGameCharacterTop;
        return MapScenes.Contains(sceneName) ? SceneNames.OutGameMap : sceneName;
    }

    public static bool IsSameTab(string tab, string currentScene) =>
        tab == SceneNames.OutGameMap && EventMaps.Contains(currentScene) || tab == currentScene;

    static void ChangeScene(string next)
    {
        switch (next)
        {
            case SceneNames.Hideout: Go(new HideoutSceneContext()); break;
            case SceneNames.OutGameCharacterTop: Go(new CharacterTopSceneContext()); break;
            case SceneNames.OutGameShop: Go(new ShopSceneContext(ShopCategory.Pack, 0, false)); break;
            case SceneNames.OutGameGachaTop: Go(new GachaTopSceneContext(0)); break;
            case SceneNames.OutGameMap: SceneNavigator.GoToReturnScene(redirect: true, isFooterTransition: true); break;
        }

        void Go<T>(T context) where T : SceneContextBase => SceneNavigator.ChangeScene(context, isFooterTransition: true);
    }

    void SetBadge(string sceneName, bool isNew) => FindButton(sceneName)?.SetNewIconActive(isNew);
    FooterButtonView? FindButton(string sceneName) => _buttons.Find(button => button.IsEqualToSceneName(sceneName));
}
