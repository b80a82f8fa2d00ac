namespace Ostra.OutGame.Gacha;

public sealed class GachaResultRootView : SimpleRootView
{
    GachaResultUIView _uiView = null!;

    /// <param name="gachaTopSceneName">Where the draw was made; nothing for the usual place.</param>
    public void Setup(string gachaTopSceneName)
    {
        _uiView.Setup(gachaTopSceneName);
        Setup();
    }
}
