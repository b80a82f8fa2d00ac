namespace Ostra.OutGame.Gacha;

public sealed class GachaResultRootView : SimpleRootView
{
    GachaResultUIView _uiView = null!;

    /// <param name="gachaTopSceneName">The scene in which the draw was made; can be empty for the usual gacha.</param>
    public void Setup(string gachaTopSceneName)
    {
        _uiView.Setup(gachaTopSceneName);
        Setup();
    }
}
