namespace Ostra.Nuts.InGame;

/// <summary>From the bench, and to it.</summary>
static class NutsRoads
{
    public static void ToTop(int miniGameId) => SceneNavigator.ChangeScene(new MiniInGameTopSceneContext(miniGameId));

    /// <param name="isPaid">With a film.</param>
    public static void ToPlay(int miniGameId, bool isPaid = false)
    {
        SortPuzzle.View.NutsSound.Say(Shared.Audio.SoundCatalogue.Voice.NutsStart);
        SceneNavigator.ChangeScene(new MiniNutsInGameSceneContext(miniGameId) { IsPaid = isPaid });
    }
}
