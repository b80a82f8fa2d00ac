using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

public sealed class FesGachaTopRootView : SimpleRootView;

/// <summary>The gacha screen of a festival. Its main view opens the header and footer, after the opening has been shown.</summary>
public sealed class FesGachaTopSceneStarter : OstraSceneStarter<FesGachaTopSceneContext>
{
    FesGachaTopRootView _rootView = null!;

    protected override FesGachaTopSceneContext CreateDefaultContext() => new();

    protected override void OnLaunch()
    {
        _rootView.Setup();
        FesGachaStore.Instance.Initialize();
    }
}
