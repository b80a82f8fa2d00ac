using Ostra.OutGame.LoginBonus;

namespace Ostra.Debugging;

/// <summary>
/// A menu for developers, which opens every scene, every login calendar, the trial stages, and the first country's stages as
/// they are when a player goes through it for the first time. Each scene creates a default context for itself.
/// </summary>
public sealed class BootMock : Component
{
    const int FirstLapId = 1, TrialLapId = 9;

    /// <summary>What each of the trial stages is for, in their order.</summary>
    static readonly string[] TrialNotes =
    [
        "1: 今までモックで使っていたステージの調整版。\n比較用",
        "2: 特殊ピース無し、スキル発動条件を変更したら\n難易度にどれくらい変化がでるか？",
        "3: 2と比較用。盤面が小さくなることの変化",
        "4: ボス戦キホン用",
        "5: 4と比較用。雑魚敵ありの差分",
        "6: 4と比較用。HPのみ変更",
        "7: ボスに弱点あり。デッキは弱点に関係ないスキルのみ。",
        "8: ボスに弱点あり。デッキは弱点特化。7と比較",
        "9: 無効あり弱点無し。7と比較し「無効」があると\nどれだけ倒しにくいか比較。スキルは武道以外7と同じ",
        "10: 7の盤面小さいver",
    ];

    Template _mockButton = null!, _trialButton = null!;
    Place _sceneRoot = null!, _calendarRoot = null!, _trialRoot = null!, _stageRoot = null!;

    protected override void OnStart()
    {
        foreach (var name in SceneNames.All.Where(Scenes.Exists).Order(StringComparer.Ordinal))
            Add(_mockButton, _sceneRoot, name, () => Scenes.Load(name));
        Node.Run(ShowContentAsync);
    }

    /// <summary>Lists the calendars and stages, which needs the master data: the game has to start first.</summary>
    async Task ShowContentAsync()
    {
        await OstraApplicationStarter.Runner.LaunchOnceAsync(Node.Life);
        await OstraApplicationStarter.Runner.InitializeOnceAsync(Node.Life);
        foreach (var bonus in new OstraLoginBonusAdapter().LoginBonuses)
        {
            var preview = new LoginBonusPreview(bonus);
            Add(_mockButton, _calendarRoot, bonus.LoginBonusName, () => Node.Run(() => preview.ShowNextDayAsync(Node.Life)));
        }
        var stages = DataContainers.Instance.Ingame;
        foreach (var (trial, note) in stages.GetStageList(TrialLapId).OrEmpty().Zip(TrialNotes))
            Add(_trialButton, _trialRoot, note, () => Play(trial));
        foreach (var stage in stages.GetStageList(FirstLapId).OrEmpty()) Add(_mockButton, _stageRoot, $"{stage.StageId}", () => Play(stage));

        static void Play(StageEntity stage) => SceneNavigator.ChangeScene(InGameSceneContext.Direct(stage.StageId, StageType.Normal));
    }

    static void Add(Template template, Place root, string label, Action open)
    {
        var button = template.Create(root.Node).Get<MockStageButton>()!;
        button.Setup(label, "");
        button.WhenTapped(open);
    }
}

public sealed class MockStageButton : CommonTextButton;
