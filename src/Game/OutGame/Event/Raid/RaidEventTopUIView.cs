using Ostra.Stores;

namespace Ostra.OutGame.Event;

/// <summary>The main screen of a raid: the boss, the levels to choose from, and buttons for all that belongs to the event.</summary>
public sealed partial class RaidEventTopUIView : SimpleViewBase
{
    TutorialShowView _tutorialShowView = null!;
    Camera _uiCamera = null!;
    Text _termText = null!, _playTicketCountText = null!, _getMovieRewardTicketCountText = null!, _watchMovieRewardTicketBalloon = null!;
    Text _splitRankingBalloonText = null!;
    Image _eventLogo = null!, _eventBg = null!;
    List<Image> _eventBossReals = [];
    /// <summary>The effects around the boss, one for each level from the second on.</summary>
    List<Node> _bossEffectList = [];
    Node _collaborationBossEffectArea = null!;
    EventButtons _buttons = null!;
    Node _splitRankingBalloon = null!, _watchMovieRewardTicketMovieIcon = null!;
    CommonButton _mapButton = null!, _helpButton = null!, _teamDeckButton = null!, _battleButton = null!;
    CommonButton _watchMovieRewardTicketButton = null!;
    SelectStageSlideBoxController _stageSlideBox = null!;
    [States("Show", "Hide")]
    ClipPlayer _animation = null!;
    [States("Hop")]
    ClipPlayer _prizeBox = null!;
    Color _shadowBossColor = new(.5f, .5f, .5f);
    readonly RaidStageSlideBoxModel _levels = new();
    int _frontLevel;

    static RaidEventStore Store => RaidEventStore.Instance;
    static ChallengeTicketStore Tickets => ChallengeTicketStore.Instance;
    static IReadOnlyList<RaidStageDto> Stages => Store.Stages.CurrentValue;
    static EditionBaseEntity? Edition => LimitedEditionAPI.GetCurrentEditionOf(StageType.Raid, Store.Raid?.LimitedEditionId ?? 0);

    static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    /// <returns>The name of the event's own resource; null if it has none.</returns>
    static string? Own(string? name) => name is null or "" or AppConstants.UnsetText ? null : name;

    public override void Setup()
    {
        if (Store.Raid is not { } raid) return;
        _termText.Value = $"{TimeUtility.FormatDateTime(raid.StartDate)} – {TimeUtility.FormatDateTime(raid.EndDate, withZone: true)}";
        _eventLogo.Sprite = ResourceLoader.LoadRaidLogo(raid.RaidId);
        _eventBg.Sprite = ResourceLoader.LoadOutGameBackground(raid.BackgroundPath);
        ShowBosses(raid.Enemy1OutGameResourceName, raid.Enemy2OutGameResourceName);
        _buttons.Setup(EventKind.Raid, raid.RaidId);
        var half = RaidMasterAPI.GetHalf(RaidMasterAPI.GetCurrentRaidDetail(raid.RaidId)?.RaidDetailId ?? 0);
        _splitRankingBalloon.Active = half != RaidHalf.None;
        _splitRankingBalloonText.Value = CommonTexts.GetText(half == RaidHalf.SecondHalf
            ? "split_ranking_balloon_second_half" : "split_ranking_balloon_first_half");
        var price = BoxGachaAPI.GetBoxGachaCostEntity(raid.BoxGachaId)?.CostItemVal ?? 0;
        // The prize box hops when the player has enough points for a draw.
        EventPoints.Of(EventKind.Raid, raid.RaidId).Where(points => points >= price).Take(1).Subscribe(_ => _prizeBox.Play("Hop"))
            .AddTo(this);
        BindLevels();
        BindButtons(raid);
        BindTicketAd();
    }

    /// <summary>Hides the screen. The level in front is saved, so that players find it there when they come back.</summary>
    public Task PlayHide(CancellationToken token)
    {
        if (Stages.ElementAtOrDefault(_frontLevel) is { IsLocked: false } stage && Store.FindArrivalStory().Timing == IdleStoryTiming.None)
            RaidAPI.SetStayStage(Store.RaidId, stage.Stage.StageId);
        _animation.Stop();
        return _animation.PlayClosing("Hide", token);
    }

    void ShowBosses(params ReadOnlySpan<string> names)
    {
        var place = 0;
        foreach (var image in _eventBossReals) image.Node.Active = false;
        foreach (var name in names)
        {
            if (name is "" or AppConstants.UnsetText || place == _eventBossReals.Count) continue;
            var boss = _eventBossReals[place++];
            boss.Sprite = ResourceLoader.LoadCharacterRealSprite(name);
            boss.Node.Active = true;
            if (ResourceLoader.LoadViewSetting<RaidEventTopViewSetting>(name) is not { } tuned) continue;
            boss.Box.Anchored = new(tuned.RaidEventTopCharaPosition.X, tuned.RaidEventTopCharaPosition.Y);
            boss.Place.LocalAngles = tuned.RaidEventTopCharaRotation;
            boss.Place.LocalScale = tuned.RaidEventTopCharaScale;
        }
    }

    void BindLevels()
    {
        if (Own(Edition?.RaidBossLevelEffectPath) is { } own)
            for (var i = 0; i < _bossEffectList.Count; i++)
                if (LoadEventObject($"Effect{(RaidStageLevel)(i + 2)}{own}") is { } effect) _bossEffectList[i] = effect.Create(_collaborationBossEffectArea);
        _stageSlideBox.Init(_levels);
        _levels.Load(Stages, Stages.ToList().FindIndex(stage => stage.Stage.StageId == Store.FindInitialStage()));
        _levels.IndicatorIndex.Subscribe(ShowLevel).AddTo(this);
        Store.Stages.Skip(1).Subscribe(stages =>
        {
            _levels.Reload(stages);
            ShowLevel(_frontLevel);
        }).AddTo(this);
    }

    void ShowLevel(int index)
    {
        _frontLevel = index;
        if (Stages.ElementAtOrDefault(index) is not { } stage) return;
        foreach (var boss in _eventBossReals) boss.Color = stage.IsLocked ? _shadowBossColor : Color.White;
        foreach (var (level, effect) in _bossEffectList.Index()) effect.Active = !stage.IsLocked && stage.Stage.Level == level + 2;
        _battleButton.SetInteractable(!stage.IsLocked);
        _playTicketCountText.Value = $"{stage.Tickets}";
    }

    static Template? LoadEventObject(string name) => ResourceLoader.LoadTemplate("Prefab/Event/Raid/OutGame/" + name);

    void BindButtons(RaidBaseEntity raid)
    {
        _mapButton.OnClickOnce.Subscribe(_ => SceneNavigator.ChangeScene(new MapSceneContext())).AddTo(this);
        _helpButton.WhenTapped(() => Publish(new ShowHelpPagesAction(HowTo)));
        _teamDeckButton.WhenTapped(() =>
            SceneNavigator.ChangeScene(new DeckSceneContext(1, null, null, raid.BackgroundPath), SceneNames.OutGameTeamDeck));
        _battleButton.WhenTapped(() => Prepare(Stages.ElementAtOrDefault(_frontLevel)));
    }

    /// <summary>Asks before a battle. Also called when the player comes back from editing the teams for it.</summary>
    public void Prepare(int raidStageId) => Prepare(Stages.FirstOrDefault(stage => stage.Stage.StageId == raidStageId));

    /// <returns>Null if there is no such stage, or if the player has too few tickets and is shown where to get more.</returns>
    static RaidBattleConfirmPopup? Prepare(RaidStageDto? stage)
    {
        if (stage is null) return null;
        if (Tickets.TicketCount.CurrentValue < stage.Tickets)
        {
            ChallengeTicketPopup.Open();
            return null;
        }
        var popup = AppServices.PopupProvider.Provide<RaidBattleConfirmPopup>();
        popup.Setup(stage);
        return popup;
    }

    void BindTicketAd()
    {
        _getMovieRewardTicketCountText.Value = $"× {RaidEventConstants.GetInt("movie_reward_ticket_count")}";
        VipPassStore.Instance.Passes.Subscribe(passes => _watchMovieRewardTicketMovieIcon.Active = passes?.HasAnyActivePass != true)
            .AddTo(this);
        _watchMovieRewardTicketButton.WhenTapped(() => Node.Run(() => ChallengeTicketAd.WatchAsync(Node.Life)));
        Tickets.CanWatch.Subscribe(_watchMovieRewardTicketButton.SetInteractable).AddTo(this);
        Tickets.RemainingAdRewardCount.Subscribe(left =>
            _watchMovieRewardTicketBalloon.Value = LocalizedText.Format("raid-event-top-ui-view-watch-movie-reward-ticket-balloon", left))
                .AddTo(this);
        Publish(new RefreshChallengeTicketAdCountAction());
    }
}
