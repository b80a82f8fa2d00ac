using Ostra.OutGame.Title;
using Ostra.Stores;

namespace Ostra.OutGame.ResourceDownload;

/// <summary>Goes to the next scene when the download is complete. After a failure the player returns to the title, and can try again there.</summary>
public sealed class ResourceDownloadRootView : SimpleRootView
{
    public void SetNextScene(ResourceDownloadSceneContext context) => RemoteBundleDownloadStore.Instance.Progress.Subscribe(_ => { }, end =>
    {
        if (end.Exception is { } failure) Explain(failure);
        else
        {
            var next = context.NextSceneName == SceneNames.OutGameTutorialMap ? SceneNames.OutGameTutorialMap : SceneNames.OutGameMap;
            SceneNavigator.ChangeScene(new MapSceneContext(), next);
        }
    }).AddTo(this);

    void Explain(Exception failure)
    {
        var popup = Notices.TellWithClose("", TitleView.DownloadFailureText(failure));
        popup.OnClose.Take(1).Subscribe(_ => SceneNavigator.ChangeScene(new TitleSceneContext()));
    }
}

/// <summary>Shows the progress of the download.</summary>
public sealed class ProgressBarView : SimpleViewBase
{
    Slider _slider = null!;
    Text _text = null!;

    public override void Setup() => RemoteBundleDownloadStore.Instance.Progress.Subscribe(
        progress =>
        {
            var part = progress.Total == 0 ? 0 : (float)progress.Done / progress.Total;
            _slider.Value = part;
            _text.Value = TextFormat.Percent($"{Math.Clamp((int)(part * 100), 0, 100)}");
        },
        end => Node.Active &= end.IsSuccess).AddTo(this);
}
