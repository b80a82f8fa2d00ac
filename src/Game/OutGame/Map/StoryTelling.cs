using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Map;

/// <summary>Tells a story on top of the present scene.</summary>
public static class StoryTelling
{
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
    /// <param name="music">What plays then; by default what plays now.</param>
    public static async Task TellInBetweenAsync(string path, StoryPosition position, CancellationToken token, string? music = null)
    {
        var (group, audio) = (SoundCatalogue.Group.Bgm.Root, AudioMixerOperator.Instance);
        music ??= audio.FetchLastPlayAudioClipPath(group);
        var hasPopups = PopupProvider.Instance.InvisualizePopupGroup(out var popups);
        try
        {
            await Wait.EndOfFrame(token);
            await TellAsync(path, await Capture.Screen(token), token, position);
        }
        finally
        {
            if (hasPopups) PopupProvider.Instance.VisualizeCurrentPopupGroup(popups);
            if (music.Length > 0 && !audio.IsPlayingClipOnGroup(group, music))
            {
                audio.Stop(group);
                audio.Play(group, music, isLoop: true, bindOnScene: false);
            }
        }
    }
}
