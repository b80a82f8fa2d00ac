using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Map;

/// <summary>Plays stories over the current scene.</summary>
public static class StoryPlayer
{
    sealed class Afterwards : LazySingleton<Afterwards>
    {
        /// <summary>The music that plays after the story; null while there is no story.</summary>
        public string? Music { get; set; }
    }

    /// <summary>Plays a story, and waits until it is closed. Returns at once if there is none.</summary>
    /// <param name="idleStoryId">
    /// The id of the story if it is replayed in the idle event, where the player can only choose the answers that they gave before; otherwise 0.
    /// </param>
    public static async Task PlayAsync(string path, Texture? background, CancellationToken token,
        StoryPosition position = StoryPosition.Middle, int idleStoryId = 0)
    {
        if (path.Length == 0 || !Scenes.Exists(SceneNames.OutGameStory)) return;
        var closed = StoryStore.Instance.StoryClosed.FirstAsync(token);
        SceneNavigator.OpenSubScene(new StorySceneContext(position, path, background, idleStoryId > 0, idleStoryId));
        await closed;
    }

    /// <summary>Plays a story over the current screen. Popups are hidden meanwhile. They return afterwards, and so does the music.</summary>
    /// <param name="music">The music that plays afterwards. By default, this is the current music, or what the scene requests during the story.</param>
    public static async Task PlayOverSceneAsync(string path, StoryPosition position, CancellationToken token, string? music = null)
    {
        var hasPopups = PopupProvider.Instance.InvisualizePopupGroup(out var popups);
        RememberMusic(music);
        try
        {
            await PlayAsync(path, await Capture.Screen(token), token, position);
        }
        finally
        {
            if (hasPopups) PopupProvider.Instance.VisualizeCurrentPopupGroup(popups);
            BringMusicBack();
        }
    }

    /// <summary>Keeps the music for after the story. Callers that play several stories in a row call this themselves.</summary>
    public static void RememberMusic(string? music = null) =>
        Afterwards.Instance.Music = music ?? AudioMixerOperator.Instance.FetchLastPlayAudioClipPath(SoundCatalogue.Group.Bgm.Root);

    public static void BringMusicBack()
    {
        var music = Afterwards.Instance.Music;
        Afterwards.Instance.Music = null;
        if (music is { Length: > 0 }) PlayMusic(music);
    }

    /// <summary>Changes the scene's music, unless it is playing already. During a story, the new music starts afterwards.</summary>
    public static void PlayMusic(string path)
    {
        var group = SoundCatalogue.Group.Bgm.Root;
        var audio = AudioMixerOperator.Instance;
        if (Afterwards.Instance.Music is not null) Afterwards.Instance.Music = path;
        else if (!audio.IsPlayingClipOnGroup(group, path))
        {
            audio.Stop(group);
            audio.Play(group, path, isLoop: true, bindOnScene: false);
        }
    }
}
