using Ostra.OutGame.Stage;
using Ostra.OutGame.TrainingStage;
using Ostra.OutGame.UI;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>Opens screens for the first time, without any saved state, for everything in the master data, and closes them again.</summary>
[Trait("Kind", "sweep")]
public sealed class MasterDataPageTests : GameTest
{
    static void Start()
    {
        EnterMap();
        foreach (var courier in DataContainers.Instance.Outgame.PlayableCharacterList!) CharacterAPI.AddNew(courier.UniqId);
    }

    [Fact]
    public void Every_stage_condition_leaves_couriers_to_choose_and_sorting_keeps_the_filter()
    {
        Start();
        var patterns = StageLimitPatternAPI.GetPatternRows().Select(row => row.LimitPatternId).Distinct().ToList();
        Assert.NotEmpty(patterns);
        foreach (var pattern in patterns)
        {
            var limits = StageLimitPatternAPI.GetLimitDetails(pattern);
            var before = Scenes.Active;
            SceneNavigator.ChangeScene(new DeckSceneContext(1, limits, new(pattern, 1, pattern, true), ""));
            WaitUntil("the team is there", () => Scenes.Active != before && !LoadingScreen.Instance.IsShowing);
            Tap<CommonButton>("_charaNotSetButton");
            WaitUntil("the list is there", () => Find<InventoryListPopup>() is not null);
            Loop.RunFor(1);
            var shown = Find<Text>("_countText")!.Value;
            Assert.True(Find<InventoryListController>()!.GetCells().Count > 0);
            Tap(Find<Toggle>("_orderToggle")!);
            Loop.RunFor(.5f);
            Assert.Equal(shown, Find<Text>("_countText")!.Value);
            Press(Key.Escape);
            Assert.Null(Find<InventoryListPopup>());
        }
    }

    [Fact]
    public void The_details_of_every_stage_can_be_opened_and_closed()
    {
        Start();
        var ingame = DataContainers.Instance.Ingame;
        var maps = from country in Enum.GetValues<CountryType>()
                   from lap in Enumerable.Range(1, 9)
                   from map in MapMasterAPI.GetAvailableMaps(lap, country)
                   select map;
        foreach (var map in maps)
        {
            MapStore.Instance.Initialize(MapMasterAPI.GetFirstStageOfMap(map.MapId)!.StageId, false, false, SceneNames.OutGameTitle);
            foreach (var spot in MapStore.Instance.FieldData!.Nodes.Where(spot => spot.StageId > 0))
                Visit($"road {spot.StageId}", new ShowStageDetailAction(spot));
        }
        Assert.Empty(_faults);
    }

    [Fact]
    public void The_details_of_every_training_and_special_stage_can_be_opened_and_closed()
    {
        Start();
        Scenes.Load(SceneNames.OutGameTrainingStage);
        WaitUntil("the courses are there", () => Find<TrainingStageView>() is not null && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        while (PopupProvider.Instance.HasPopup) Press(Key.Escape);
        foreach (var course in TrainingStageStore.Instance.Categories.CurrentValue.Values.SelectMany(course => course.Stages))
            Visit($"course {course.StageId}", new ShowTrainingStageDetailAction(course));
        foreach (var step in SpecialStageStore.Instance.SpecialSeries.SelectMany(series => series.Stages).Where(step => step.Kind != SpecialStageKind.Story))
            Visit($"series {step.StageId}", new SelectSpecialEntryAction(step));
        Assert.Empty(_faults);
    }

    /// <summary>Players can come to these pages from a reward or a banner, for any item.</summary>
    [Fact]
    public void Every_page_opens_without_errors_for_each_item_that_it_can_show()
    {
        Start();
        foreach (var card in SupportCardMasterAPI.GetSupportCardEntities()) SupportCardAPI.Acquire(card.UniqId, isGacha: false, 0, sendLog: false);
        foreach (var id in CharacterAPI.GetAll().Select(courier => courier.UniqId))
        {
            Enter<CharacterDetailSceneContext>(id);
            Enter<CharacterSkillUpgradeSceneContext>(id);
            Enter<CharacterAwakeningTopSceneContext>(id);
        }
        foreach (var id in SupportCardAPI.GetAll().Select(card => card.UniqId)) Enter<SupportCardDetailSceneContext>(id);
        foreach (var gacha in DataContainers.Instance.Gacha.GachaBaseList!.Where(GachaAPI.IsOpen)) Enter<GachaTopSceneContext>(gacha.GachaId);
        foreach (var trade in TradeMasterAPI.GetOpenTrades()) Enter<TradeSceneContext>(trade.TradeId);
        foreach (var gacha in PartsGachaMasterAPI.GetOpenGachas()) Enter<SkillDeckPartsGachaSceneContext>(gacha.PartsGachaId);
        foreach (var game in MiniGameMasterAPI.GetOpenMiniGameEntities()) Enter<MiniInGameTopSceneContext>(game.MiniGameId);
        foreach (var pass in StageClearPassMasterAPI.GetOpenPasses()) Enter<StageClearPassSceneContext>(pass.CountryId);
        foreach (var pass in GamePassMasterAPI.GetOpenGamePasses())
            foreach (var detail in GamePassMasterAPI.GetOpenDetails(pass.GamePassId)) Enter<GamePassSceneContext>(pass.GamePassId, detail.GamePassDetailId);
        foreach (var tab in Enum.GetValues<ShopCategory>()) Enter<ShopSceneContext>(tab);
        foreach (var tab in Enum.GetValues<MissionCategory>()) Enter<MissionSceneContext>(tab);
        Assert.Empty(_faults);
    }

    readonly List<string> _faults = [];

    /// <summary>Opens a screen. Missing arguments get the default value of their type.</summary>
    void Enter<T>(params object[] arguments) where T : SceneContextBase
    {
        var what = $"{typeof(T).Name} {string.Join(' ', arguments)}";
        var given = new Queue<object>(arguments);
        var context = (T)typeof(T).GetConstructors().MaxBy(way => way.GetParameters().Length)!.Invoke([.. typeof(T).GetConstructors()
            .MaxBy(way => way.GetParameters().Length)!.GetParameters().Select(part => part.Name == nameof(SceneContextBase.SourceSceneName) ? Scenes.Active.Name
                : given.TryDequeue(out var value) ? value : part.ParameterType.IsValueType ? Activator.CreateInstance(part.ParameterType) : null)]);
        void Note(LogLine line)
        {
            if (line.Kind == LogKind.Error) _faults.Add($"{what}: {line.Text}");
        }
        Log.Written += Note;
        var before = Scenes.Active;
        SceneNavigator.ChangeScene(context);
        Loop.RunFor(.5f);
        // Accept any other scene: recruiting during a festival has its own.
        bool IsThere() => Scenes.Active != before && !LoadingScreen.Instance.IsShowing;
        for (var part = 0; part < 50 && !IsThere(); part++)
        {
            Loop.RunFor(.1f);
            Loop.LetOthersWork();
        }
        if (!IsThere()) _faults.Add($"{what} doesn't open");
        for (var popups = 0; popups < 12 && PopupProvider.Instance.HasPopup; popups++) Press(Key.Escape);
        if (PopupProvider.Instance.HasPopup) _faults.Add($"{what} can't be closed: {Find<BasePopup>()}");
        Log.Written -= Note;
    }

    /// <summary>Opens the details of a stage, and from there its enemies and rewards.</summary>
    void Visit<T>(string what, T request)
    {
        void Note(LogLine line)
        {
            if (line.Kind == LogKind.Error) _faults.Add($"{what}: {line.Text}");
        }
        Log.Written += Note;
        EventBus.Instance.Publish(request);
        Loop.RunFor(.5f);
        if (Find<StageDetailPopupBase>() is { } page) TapAll(page);
        else _faults.Add($"{what} opens nothing");
        Press(Key.Escape);
        if (PopupProvider.Instance.HasPopup) _faults.Add($"{what} can't be closed: {Find<BasePopup>()}");
        Log.Written -= Note;

        void TapAll(StageDetailPopupBase page)
        {
            var buttons = page.Node.All<StageDetailEnemyAreaView>().SelectMany(area => area.Buttons).Append(Find<CommonButton>("_rewardListButton")!);
            foreach (var button in buttons.Where(button => button.Node.IsActive))
            {
                Tap(button);
                Loop.RunFor(.4f);
                if (Find<BasePopup>() == page) _faults.Add($"{what}: {button.Node.Name} opens nothing");
                else Press(Key.Escape);
            }
        }
    }
}
