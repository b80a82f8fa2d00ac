using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

static class GachaDraws
{
    /// <summary>What was drawn last at one of the two places where one can recruit.</summary>
    public static GachaDrawResultDto? LastOf(string gachaTopSceneName) =>
        gachaTopSceneName == SceneNames.OutGameFesGachaTop ? FesGachaStore.Instance.LastResult : GachaTopStore.Instance.LastPlayResult;
}
