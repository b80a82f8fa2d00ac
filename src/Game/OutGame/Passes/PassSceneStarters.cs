/*
 * Starts the town scenes of the game passes. Each starter's SetUp prepares its root view and tells
 * the matching store, a shared Instance, what to load. On the four pass pages the view is set up
 * before the store is called, while the list initializes its store first and checks availability
 * after the view. The tutorials for training and stage clear passes are left to OnLaunched.
 */
using Ostra.OutGame.StageClearPass.View;
using Ostra.OutGame.UserLevelPass.View;
using Ostra.Stores;

namespace Ostra.OutGame.Passes;

/// <summary>The list of game passes. Players who come back from a training pass or a stage clear pass find the passes of that type.</summary>
public sealed class GamePassTopSceneStarter : TownSceneStarter<GamePassTopSceneContext>
{
    GamePassTopRootView _rootView = null!;

    protected override GamePassTopSceneContext CreateDefaultContext() => new(GamePassType.None);

    protected override void SetUp()
    {
        GamePassStore.Instance.InitializeTop();
        _rootView.Setup();
        // Has to follow the setup of the view, which reports failures.
        GamePassStore.Instance.CheckPassesAvailable();
        // The default context carries None, so a visit without one of these two types publishes no
        // selection.
        if (Context.PassType is GamePassType.CharaTrainingPass or GamePassType.StageClearPass)
            EventBus.Instance.Publish(new SelectGamePassTypeAction(Context.PassType));
    }

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        // Awaited before the base class prepares the unload, so the two don't overlap. If the
        // animation throws, for example on cancellation, the base step isn't reached.
        await _rootView.UnloadSceneAnimation(token);
        await base.PrepareUnloadSceneAsync(nextSceneName, token);
    }
}

/// <summary>A training pass.</summary>
public sealed class GamePassSceneStarter : TownSceneStarter<GamePassSceneContext>
{
    GamePassRootView _rootView = null!;

    /// <summary>
    /// Reloads the status first because the pass id is looked up right after it. Without an open
    /// training pass the id becomes 0, and SetUp hands that 0 to SetupPassPage.
    /// </summary>
    protected override GamePassSceneContext CreateDefaultContext()
    {
        GamePassStore.Instance.ReloadPassStatus();
        return new(GamePassMasterAPI.FindOpenGamePassByType(GamePassType.CharaTrainingPass)?.GamePassId ?? 0, 1);
    }

    protected override void SetUp()
    {
        _rootView.Setup();
        GamePassStore.Instance.SetupPassPage(Context.PassKind, Context.PassId);
    }

    protected override void OnLaunched() => EventBus.Instance.Publish(new ShowTutorialAction(TutorialType.CharaTrainingPass));

    /// <summary>
    /// The store is a shared instance and doesn't go away with the scene, so the page's hold on it
    /// is released here, before the base class cleans up.
    /// </summary>
    protected override void OnDestroy()
    {
        GamePassStore.Instance.Release();
        base.OnDestroy();
    }
}

public sealed class StageClearPassSceneStarter : TownSceneStarter<StageClearPassSceneContext>
{
    StageClearPassRootView _rootView = null!;

    protected override StageClearPassSceneContext CreateDefaultContext() => new(1);

    protected override void SetUp()
    {
        _rootView.Setup();
        StageClearPassStore.Instance.Initialize(Context.PassId);
    }

    protected override void OnLaunched() => StageClearPassStore.Instance.StartTutorial();
}

/// <summary>The pass of the running event. If the player comes from a raid event, the music of that event continues.</summary>
public sealed class EventPassSceneStarter : TownSceneStarter<EventPassSceneContext>
{
    EventPassRootView _rootView = null!;

    /// <summary>
    /// Null stands for leaving the music as it is. The same scene name also goes to the store in
    /// SetUp.
    /// </summary>
    protected override string? Music => Context.SourceSceneName == SceneNames.RaidEventTop ? null : base.Music;
    protected override EventPassSceneContext CreateDefaultContext() => new();

    protected override void SetUp()
    {
        _rootView.Setup();
        EventPassStore.Instance.Initialize(Context.SourceSceneName);
    }
}

public sealed class UserLevelPassSceneStarter : TownSceneStarter<UserLevelPassSceneContext>
{
    UserLevelPassRootView _rootView = null!;

    protected override UserLevelPassSceneContext CreateDefaultContext() => new();

    protected override void SetUp()
    {
        _rootView.Setup();
        UserLevelPassStore.Instance.Initialize();
    }

    protected override void OnLaunched() => UserLevelPassStore.Instance.StartScreen();
}
