using Ostra.Stores;
using ZQ.Lumenfold;

namespace Ostra.Nuts.InGame;

/// <summary>From the bench, and to it.</summary>
static class NutsRoads
{
    public static void ToTop(int miniGameId) => Go(SceneNames.MiniInGameTop, new MiniInGameTopSceneContext(Scenes.Active.Name, miniGameId));

    public static void ToPlay(int miniGameId)
    {
        SortPuzzle.View.NutsSound.Say(Shared.Audio.SoundCatalogue.Voice.NutsStart);
        Go(SceneNames.MiniNutsInGame, new MiniNutsInGameSceneContext(Scenes.Active.Name, miniGameId));
    }

    static void Go<T>(string scene, T context) where T : SceneContextBase => SceneNavigator.ChangeScene(scene, SceneConnectMode.Single, context, null, isFooterTransition: false);
}
