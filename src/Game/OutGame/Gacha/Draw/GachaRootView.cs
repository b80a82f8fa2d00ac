namespace Ostra.OutGame.Gacha;

public sealed class GachaRootView : SimpleRootView
{
    GachaView _gachaView = null!;

    /// <param name="gachaTopSceneName">Where the draw was made.</param>
    public void Setup(string gachaTopSceneName)
    {
        _gachaView.Setup(gachaTopSceneName);
        Setup();
    }
}
