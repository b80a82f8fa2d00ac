using System.Reflection;
using Shared.UI;

namespace Ostra.Debugging;

/// <summary>For developers: a door to every scene that there is. Each scene makes the context that it would usually be given.</summary>
public sealed class BootMock : Component
{
    Template _mockButton = null!;
    Place _buttonRoot = null!;

    protected override void OnStart()
    {
        var names = typeof(SceneNames).GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => (string)field.GetValue(null)!);
        foreach (var name in names.Where(Scenes.Exists).Order(StringComparer.Ordinal))
        {
            var button = _mockButton.Create(_buttonRoot.Node).Get<MockStageButton>()!;
            button.Setup(name, "", 1000);
            button.OnClickOnce.Subscribe(_ => Scenes.Load(name)).AddTo(button);
        }
    }
}

public sealed class MockStageButton : CommonTextButton;
