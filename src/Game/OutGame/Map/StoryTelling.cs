using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Map;

/// <summary>Tells a story on top of the present scene.</summary>
public static class StoryTelling
{
    sealed class Afterwards : LazySingleton<Afterwards>
    {
        /// <summary>None while there is no story.</summary>
        public string? Music { get; set; }
    }

    /// <summary>Ends when the player has heard it, or at once where there is none.</summary>
    /// <param name="idleStoryId">Of a story of the Night Ride that is told again: it offers only the answers that were given.</param>
    public static async Task TellAsync(string path, Texture? background, CancellationToken token,
        StoryPosition position = StoryPosition.Middle, int idleStoryId = 0)
    {
        if (path.Length == 0 || !Scenes.Exists(SceneNames.OutGameStory)) return;
        var closed = StoryStore.Instance.StoryClosed.FirstAsync(token);
        SceneNavigator.OpenSubScene(new StorySceneContext(position, path, background, idleStoryId > 0, idleStoryId));
        await closed;
    }

    /// <summary>Popups step aside for it. Afterwards they are there again, and so is the music.</summary>
    /// <param name="music">What plays then; by default what plays now, or what the scene has asked for meanwhile.</param>
    public static async Task TellInBetweenAsync(string path, StoryPosition position, CancellationToken token, string? music = null)
    {
        var hasPopups = PopupProvider.Instance.InvisualizePopupGroup(out var popups);
        RememberMusic(music);
        try
        {
            await Wait.EndOfFrame(token);
            await TellAsync(path, await Capture.Screen(token), token, position);
        }
        finally
        {
            if (hasPopups) PopupProvider.Instance.VisualizeCurrentPopupGroup(popups);
            BringMusicBack();
        }
    }

    /// <summary>For stories that follow each other.</summary>
    public static void RememberMusic(string? music = null) =>
        Afterwards.Instance.Music = music ?? AudioMixerOperator.Instance.FetchLastPlayAudioClipPath(SoundCatalogue.Group.Bgm.Root);

    public static void BringMusicBack()
    {
        var music = Afterwards.Instance.Music;
        Afterwards.Instance.Music = null;
        if (music is { Length: > 0 }) PlayMusic(music);
    }

    /// <summary>The scene's music changes, unless it plays already. Whoever hears a story hears it afterwards.</summary>
    public static void PlayMusic(string path)
    {
        var (group, audio) = (SoundCatalogue.Group.Bgm.Root, AudioMixerOperator.Instance);
        if (Afterwards.Instance.Music is not null) Afterwards.Instance.Music = path;
        else if (!audio.IsPlayingClipOnGroup(group, path))
        {
            audio.Stop(group);
            audio.Play(group, path, isLoop: true, bindOnScene: false);
        }
    }
}
