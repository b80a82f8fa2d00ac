using System.Reflection;
using Ostra.Data;
using Ostra.Stores;
using Shared.UI;
using ZQ.Lumenfold;

namespace Ostra.Debugging;

/// <summary>For developers: a door to every scene that there is. Each scene makes the context that it would usually be given.</summary>
public sealed class BootMock : Component
{
    Template _mockButton = null!;
    Place _buttonRoot = null!;

    protected override void OnStart()
    {
        var names = typeof(SceneNames).GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => (string)field.GetValue(null)!);
        foreach (var stage in Enumerable.Range(101, 10)) Add($"Stage {stage}", () => Node.Run(() => PlayAsync(stage)));
        foreach (var name in names.Where(Scenes.Exists).Order(StringComparer.Ordinal))
            Add(name, () => Scenes.Load(name));
    }

    void Add(string label, Action open)
    {
        var button = _mockButton.Create(_buttonRoot.Node).Get<MockStageButton>()!;
        button.Setup(label, "", 1000);
        button.OnClickOnce.Subscribe(_ => open()).AddTo(button);
    }

    static async Task PlayAsync(int stage)
    {
        await OstraApplicationStarter.Runner.LaunchOnceAsync(CancellationToken.None);
        await OstraApplicationStarter.Runner.InitializeOnceAsync();
        SceneNavigator.ChangeScene(SceneNames.InGame, SceneConnectMode.Single, InGameSceneContext.Direct(stage, StageType.Normal), null, false);
    }
}

public sealed class MockStageButton : CommonTextButton;
