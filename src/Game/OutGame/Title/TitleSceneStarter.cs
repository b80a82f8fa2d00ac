using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Title;

public sealed class TitleRootView : SimpleRootView;

/// <summary>The first scene of all. Until the player taps, only graphics, sound and similar services are prepared.</summary>
public sealed class TitleSceneStarter : OstraSceneStarter<TitleSceneContext>
{
    TitleRootView _rootView = null!;

    protected override bool ClearsBus => true;
    protected override bool WatchesBackground => false;
    protected override TitleSceneContext CreateDefaultContext() => new();

    public override async Task LunchSceneAsync(CancellationToken token)
    {
        await OstraApplicationStarter.Runner.LaunchOnceAsync(token);
        // The tap on the title always initializes the game again: it may have been running before, or a new day may have begun.
        OstraApplicationStarter.Runner.ResetInitialize();
        Node.Add<KeyboardNavigation>();
        var audio = AudioMixerOperator.Instance;
        audio.Stop(SoundCatalogue.Group.Bgm.Root);
        audio.ChangeMixerVolume(SoundCatalogue.Group.Bgm.Root, Settings.GetFloat(SettingKeys.BgmVolume, 1));
        audio.ChangeMixerVolume(SoundCatalogue.Group.Se.Root, Settings.GetFloat(SettingKeys.SeVolume, 1));
        audio.ChangeMixerVolume(SoundCatalogue.Group.Voice.Root, Settings.GetFloat(SettingKeys.VoiceVolume, 1));
        RestoreBgmVolume();
        OnLaunch();
        SetupTapEffect();
        LoadingScreen.Instance.ShowTips = false;
        await LoadingScreen.Instance.HideAllAsync(token);
    }

    protected override void OnLaunch()
    {
        // They may no longer be true: since they were scheduled, the player may have used stamina or deleted the game's data.
        LocalNotifications.CancelAll();
        _rootView.Setup();
        TitleInfoStore.Instance.PublishTitleDisplayInfo();
        RemoteBundleDownloadStore.Instance.Setup(App.Paused.Select(_ => true).Merge(App.Resumed.Select(_ => false)));
    }

    public override async Task PrepareUnloadSceneAsync(string nextSceneName, CancellationToken token)
    {
        await base.PrepareUnloadSceneAsync(nextSceneName, token);
        LoadingScreen.Instance.ShowTips = true;
    }
}
