using System.Reflection;
using Ostra.OutGame.LoginBonus;

namespace Ostra.Debugging;

/// <summary>For developers: a door to every scene, every login calendar and every stage. A scene makes the context that it would usually be given.</summary>
public sealed class BootMock : Component
{
    const int FirstLap = 1;

    Template _mockButton = null!;
    Place _sceneRoot = null!, _calendarRoot = null!, _stageRoot = null!;

    protected override void OnStart()
    {
        var names = typeof(SceneNames).GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => (string)field.GetValue(null)!);
        foreach (var name in names.Where(Scenes.Exists).Order(StringComparer.Ordinal)) Add(_sceneRoot, name, () => Scenes.Load(name));
        Node.Run(ShowContentAsync);
    }

    /// <summary>What stands in the master data can only be listed once the game has started.</summary>
    async Task ShowContentAsync()
    {
        await OstraApplicationStarter.Runner.LaunchOnceAsync(Node.Life);
        await OstraApplicationStarter.Runner.InitializeOnceAsync(Node.Life);
        foreach (var bonus in new OstraLoginBonusAdapter().LoginBonuses)
        {
            var rehearsal = new LoginBonusRehearsal(bonus);
            Add(_calendarRoot, bonus.LoginBonusName, () => Node.Run(() => rehearsal.ShowNextDayAsync(Node.Life)));
        }
        foreach (var stage in DataContainers.Instance.Ingame.GetStageList(FirstLap).OrEmpty())
            Add(_stageRoot, $"{stage.StageId}", () => SceneNavigator.ChangeScene(InGameSceneContext.Direct(stage.StageId, StageType.Normal)));
    }

    void Add(Place root, string label, Action open)
    {
        var button = _mockButton.Create(root.Node).Get<MockStageButton>()!;
        button.Setup(label, "");
        button.OnClickDefendChattering.Subscribe(_ => open()).AddTo(button);
    }
}

public sealed class MockStageButton : CommonTextButton;
