using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>The base class for the player's own hideout and for visits to others, with the room, its gestures, and the way it closes.</summary>
public abstract class RoomSceneStarter<TSelf, TContext> : OstraSceneStarter<TContext>
    where TSelf : RoomSceneStarter<TSelf, TContext> where TContext : SceneContextBase
{
    protected HideoutEnvironment _environment = null!;
    protected HideoutGestureHandler _gestures = null!;
    [States("Show", "Hide")]
    protected ClipPlayer _sceneTransitionAnimation = null!;

    /// <summary>The open hideout, even while it is hidden.</summary>
    public static TSelf? Instance { get; protected set; }

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        _gestures.BlockMode = GestureBlockMode.All;
        EventBus.Instance.Publish(new PlayFooterAnimationAction("Hide"));
        _sceneTransitionAnimation.Play("Hide");
        await Task.WhenAll(FadeBgmOutAsync(token), base.PrepareUnloadSceneAsync(nextSceneName, token));
    }

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null;
        base.OnDestroy();
    }
}
