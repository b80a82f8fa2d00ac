using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>Tells a story on top of the present scene.</summary>
public static class StoryTelling
{
    /// <summary>Ends when the player has heard it, or at once where there is none.</summary>
    public static async Task TellAsync(string path, Texture? background, CancellationToken token)
    {
        if (path.Length == 0 || !Scenes.Exists(SceneNames.OutGameStory)) return;
        var closed = StoryStore.Instance.StoryClosed.FirstAsync(token);
        SceneNavigator.OpenSubScene(SceneNames.OutGameStory, new StorySceneContext(Scenes.Active.Name, StoryPosition.Middle, path, background, false, 0));
        await closed;
    }
}
