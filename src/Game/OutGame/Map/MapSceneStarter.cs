using Ostra.InGame;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Map;

/// <summary>
/// The home map, from which everything is reached and to which its stages return. It requests what the buttons around it show,
/// and collects what has arrived for the player meanwhile, such as purchases, prizes and compensations.
/// </summary>
public sealed class MapSceneStarter : MapSceneStarterBase<MapSceneContext>
{
    MapFieldView _mapFieldView = null!;

    protected override MapSceneContext CreateDefaultContext() => new() { SourceSceneName = SceneNames.OutGameMap };

    protected override async Task OnLaunchAsync(CancellationToken token)
    {
        LookForOffers();
        SetUpView();
        // Doing everything in one frame would freeze the loading animation.
        await Wait.Frame(token);
        if (Context.ReturnStageDetail is { } stage)
            MapStore.Instance.AppealsDone.Take(1).Subscribe(_ => _mapFieldView.MapView?.ShowStageDetail(stage.StageId)).AddTo(this);
        MapStore.Instance.Initialize(Context.StageDetailId, Context.StageCleared, Context.HighlightResult, Context.SourceSceneName);
        EventBus.Instance.Publish(new RefreshMaxTotalPowerAction());
        BannerStore.Instance.Initialize(BannerPlace.Home);
        await BadgeStore.Instance.RefreshAsync(token, fetchFriendRequests: true);
        RequestButtonStates();
        AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Root);
        MapFieldView.PlayMapMusic(MapStore.Instance.CurrentCountry);
        await MapArrival.CollectAsync(token);
        // What the last stage has changed is shown only once.
        SceneNavigator.SetReturnScene(SceneNames.OutGameMap, Context with { StageCleared = false, HighlightResult = false });
        await AbnormalEndCompensation.CompensateOnMapAsync(token);
        ShowHeaderAndFooter();
    }

    protected override void OnLaunched() => MapStore.Instance.IsComplete = true;

    /// <summary>Requests everything that the buttons around the map show.</summary>
    static void RequestButtonStates()
    {
        var bus = EventBus.Instance;
        bus.Publish(new RequestEventPassTopAction());
        bus.Publish(new RequestVipPassSetAction());
        bus.Publish(new LoadUserLevelPassHeaderAction());
        bus.Publish(new RefreshSpecialPageTimerAction());
        bus.Publish(new ShowCollectingVipPanelAction());
        bus.Publish(new FesGachaButtonStateAction());
        if (OfficialSiteBannerStore.Instance.CurrentBanner is { } banner) bus.Publish(new ShowPendingNotificationAction(banner));
        else bus.Publish(new ShowOfficialUrlAction(CommonTexts.GetText("official_url")));
    }
}
