using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>Opens another player's hideout. The screen that the player comes from stays loaded below it.</summary>
public static class HideoutVisit
{
    public static async Task GoAsync(SocialUser host)
    {
        if (HideoutTravelSceneStarter.Instance is { } visit)
        {
            await visit.ReStartScene(host);
            return;
        }
        var home = HideoutSceneStarter.Instance;
        if (home is not null) await home.PauseScene();
        else await LoadingScreen.Instance.ShowAsync(LoadingScreenKind.Animation, CancellationToken.None);
        SceneNavigator.OpenSubScene(new HideoutTravelSceneContext(IsReturnVisit: home is not null, host));
    }
}
