namespace Ostra.Nuts.InGame;

/// <summary>Leaves the nut puzzle, or starts it.</summary>
static class NutsNavigation
{
    public static void ToTop(int miniGameId) => SceneNavigator.ChangeScene(new MiniInGameTopSceneContext(miniGameId));

    /// <param name="isPaid">Whether the player has paid, usually by watching an ad: then no later check keeps them out.</param>
    public static void ToPlay(int miniGameId, bool isPaid = false)
    {
        SortPuzzle.View.NutsVoice.Say(Shared.Audio.SoundCatalogue.Voice.NutsStart);
        SceneNavigator.ChangeScene(new MiniNutsInGameSceneContext(miniGameId) { IsPaid = isPaid });
    }
}
