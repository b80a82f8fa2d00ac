using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

static class GachaDraws
{
    /// <summary>Returns the result of the last draw, at a festival or at the usual gacha.</summary>
    public static GachaDrawResultDto? LastOf(string gachaTopSceneName) =>
        gachaTopSceneName == SceneNames.OutGameFesGachaTop ? FesGachaStore.Instance.LastResult : GachaTopStore.Instance.LastPlayResult;
}
