using Ostra.InGame;
using Ostra.OutGame.Map;
using Ostra.OutGame.Stage;
using Ostra.Stores;

namespace Ostra.OutGame.Event.Marathon;

/// <summary>
/// The map of a district in a marathon. On arrival it plays whatever is new: the event's opening, stories, and what the last stage has changed.
/// </summary>
public sealed class MarathonEventMapFieldView : FieldView
{
    Camera _uiCamera = null!;
    EventLogoAnimation _eventLogo = null!;
    MarathonEventClearEffectView _clearEffectView = null!;
    TutorialPopupView _tutorialPopupView = null!;

    static MarathonMapModel Map => MarathonMapModel.Instance;
    static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    public override void Setup()
    {
        Map.MapLoaded.Take(1).Subscribe(field => Node.Run(async () =>
        {
            await BuildField(field, "Marathon", "MarathonEvent/MarathonMap");
            Publish(new MarathonRefreshMapStateAction());
        })).AddTo(this);
        Map.MapStateChanged.Take(1).Subscribe(state => Node.Run(() => ArriveAsync(state))).AddTo(this);
        Map.StageDetailRequested.Subscribe(stage => AppServices.PopupProvider.Provide<MarathonStageDetailPopup>()
            .Setup(stage.Stage, stage.Label, stage.Title)).AddTo(this);
        Map.NextMapChecked.Subscribe(next =>
        {
            if (next.IsOpen) ReloadMap();
            else Notices.Tell(PopupTexts.Confirm,
                LocalizedText.Format("marathon-event-map-view-next-is-not-open-popup-description", next.OpenDate));
        }).AddTo(this);
    }

    /// <summary>Opens the map again. The model knows which district to show.</summary>
    public static void ReloadMap() => SceneNavigator.ChangeScene(
        new MarathonEventMapSceneContext(Map.EventId, Map.DetailIds));

    protected override void Open(MapNode node)
    {
        switch (node)
        {
            case { NodeType: NodeKind.NPC } or { NodeType: NodeKind.Boss, LockState: StageState.Lock }:
                Node.Run(async () =>
                {
                    await PlayStoryOf(node);
                    Publish(new MarathonStorySeenAction(node.StoryPath));
                });
                break;
            case { NodeType: NodeKind.NextMap }:
                Publish(new MarathonCheckNextMapAction());
                break;
            default:
                Publish(new MarathonShowStageDetailAction(node.StageId, 0));
                break;
        }
    }

    // Arrival

    /// <summary>Plays whatever is new, then lets the player go on, even if something has failed.</summary>
    async Task ArriveAsync(MarathonMapState state)
    {
        try
        {
            await ShowWhatHappened(state);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
        }
        EnableSpots();
        Publish(new MarathonMapStateShownAction());
    }

    async Task ShowWhatHappened(MarathonMapState state)
    {
        var reached = Nodes.FirstOrDefault(node => node.StageId == state.StayStageId) ?? Nodes[0];
        var played = Nodes.FirstOrDefault(node => node.StageId == state.CurrentStageId) ?? reached;
        await ShowArrival(played, reached, state.LeaderCharacterId);

        if (state.NeedsOpening) await OpenEvent();
        if (!state.IsBossBattleStory) await PlayStory(state.StoryPath);
        if (state.NeedsEnding) await EndEvent();
        if (played.Appearance == NodeEffect.FirstClear)
        {
            await PresentFirstClear(played, reached, state.LeaderCharacterId);
            Publish(new MarathonFirstClearShownAction());
        }
        if (state.IsBossBattleStory) await PlayStory(state.StoryPath);
        // The tutorial is only shown once. Request it on every arrival, as the player may have left during a story above.
        if (reached.NodeType == NodeKind.Boss) Publish(new ShowTutorialAction(TutorialType.MarathonEventBoss));
    }

    async Task OpenEvent()
    {
        await FreeScreen.WaitAsync(Node.Life);
        var isSplit = MarathonMasterAPI.GetMarathonEntity(Map.EventId) is { IsSplitRanking: true };
        var closed = _tutorialPopupView.OnClose.FirstAsync(Node.Life);
        Publish(new ShowHelpPagesAction(isSplit ? TutorialType.MarathonEventSplitRankingHowTo : TutorialType.MarathonEventHowTo));
        await closed;
        await InFrontOfHeader.ShowAsync(_uiCamera, () => _eventLogo.PlayAsync(EventKind.Marathon, Map.EventId, Node.Life));
        Publish(new MarathonFirstStorySeenAction());
    }

    async Task EndEvent()
    {
        await FreeScreen.WaitAsync(Node.Life);
        _clearEffectView.Setup(ResourceLoader.LoadMarathonLogo(Map.EventId));
        await InFrontOfHeader.ShowAsync(_uiCamera, () => _clearEffectView.DisplayClearEffect(token: Node.Life));
        Publish(new MarathonClearStorySeenAction());
    }

    async Task PlayStory(string path)
    {
        if (path.Length == 0) return;
        await FreeScreen.WaitAsync(Node.Life);
        await StoryPlayer.PlayOverSceneAsync(path, StoryPosition.Middle, Node.Life);
        Publish(new MarathonStorySeenAction(path));
    }

    // A beaten boss of a marathon stays on the map, usually at a higher level, so the player's leader still faces it.

    protected override bool IsFacing(MapNode boss) => boss.NodeType == NodeKind.Boss;

    protected override Task PlayBossAppear(MapNode boss) =>
        FindView(boss.StageId) is MarathonMapNodeBossView view ? view.AppearAsync() : Task.CompletedTask;

    protected override async Task PlayNodeClear(MapNode node)
    {
        if (node.NodeType != NodeKind.Boss)
        {
            await base.PlayNodeClear(node);
            return;
        }
        // The boss only has a rank when its highest level was beaten. Then no stronger one follows.
        if (node is { Appearance: NodeEffect.FirstClear, ClearRank: ScoreRank.None }
            && FindView(node.StageId) is MarathonMapNodeBossView boss) await boss.ShowLevelUpAsync();
    }
}
