using Ostra.InGame;
using Ostra.OutGame.Map;
using Ostra.OutGame.Stage;
using Ostra.Stores;

namespace Ostra.OutGame.Event.Marathon;

/// <summary>
/// A district of a town run. On arrival it shows, in this order, how the run is opened, what the last stage has changed and what
/// there is to tell of it.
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

    /// <summary>The model knows where the player stands now.</summary>
    public static void ReloadMap() => SceneNavigator.ChangeScene(
        new MarathonEventMapSceneContext(Map.EventId, Map.DetailIds));

    protected override void Open(MapNode node)
    {
        switch (node)
        {
            case { NodeType: NodeKind.NPC } or { NodeType: NodeKind.Boss, LockState: StageState.Lock }:
                Node.Run(async () =>
                {
                    await TellStoryOf(node);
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

    /// <summary>Whatever fails on the way, the player can go on afterwards.</summary>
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
        if (!state.IsBossBattleStory) await TellStory(state.StoryPath);
        if (state.NeedsEnding) await EndEvent();
        if (played.Appearance == NodeEffect.FirstClear)
        {
            await PresentFirstClear(played, reached, state.LeaderCharacterId);
            Publish(new MarathonFirstClearShownAction());
        }
        if (state.IsBossBattleStory) await TellStory(state.StoryPath);
        // Once, and also when the player left in the middle of what is told before.
        if (reached.NodeType == NodeKind.Boss) Publish(new ShowTutorialAction(TutorialType.MarathonEventBoss));
    }

    async Task OpenEvent()
    {
        await FreeScreen.WaitAsync(Node.Life);
        var isSplit = MarathonMasterAPI.GetMarathonEntity(Map.EventId) is { IsSplitRanking: true };
        var closed = _tutorialPopupView.OnClose.FirstAsync(Node.Life);
        Publish(new ShowHelpPagesAction(isSplit ? TutorialType.MarathonEventSplitRankingHowTo : TutorialType.MarathonEventHowTo));
        await closed;
        await InFront.ShowAsync(_uiCamera, () => _eventLogo.PlayAsync(EventKind.Marathon, Map.EventId, Node.Life));
        Publish(new MarathonFirstStorySeenAction());
    }

    async Task EndEvent()
    {
        await FreeScreen.WaitAsync(Node.Life);
        _clearEffectView.Setup(ResourceLoader.LoadMarathonLogo(Map.EventId));
        await InFront.ShowAsync(_uiCamera, () => _clearEffectView.DisplayClearEffect(token: Node.Life));
        Publish(new MarathonClearStorySeenAction());
    }

    async Task TellStory(string path)
    {
        if (path.Length == 0) return;
        await FreeScreen.WaitAsync(Node.Life);
        await StoryTelling.TellInBetweenAsync(path, StoryPosition.Middle, Node.Life);
        Publish(new MarathonStorySeenAction(path));
    }

    // The bosses of a run come back, stronger each time.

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
        // Whoever has beaten the highest level has a rank there, and nobody stronger comes.
        if (node is { Appearance: NodeEffect.FirstClear, ClearRank: ScoreRank.None }
            && FindView(node.StageId) is MarathonMapNodeBossView boss) await boss.ShowLevelUpAsync();
    }
}
