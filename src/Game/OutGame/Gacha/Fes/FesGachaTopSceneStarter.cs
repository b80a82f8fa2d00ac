using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

public sealed class FesGachaTopRootView : SimpleRootView;

/// <summary>A festival's own recruiting. Its view opens header and footer, once the entrance has been seen.</summary>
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
