using Drovlet;
using Shared.Utility;
using Shared.Utility.Resource.Provider;

namespace Ostra.Stores;

/// <summary>Asks what there is to download; the answer comes on <see cref="RemoteBundleDownloadStore.CheckCompleted"/>.</summary>
public sealed record CheckRemoteBundleAction;

public sealed record StartRemoteBundleDownloadAction(DownloadCheckResult Result);

/// <summary>
/// Checks for new assets and downloads them. The download pauses while the program is paused. It is cancelled when
/// the program quits, or after a pause if the version of the game or its assets has changed since the download began.
/// </summary>
public sealed class RemoteBundleDownloadStore : Singleton<RemoteBundleDownloadStore>
{
    const int StepsPerLogLine = 100;
    static readonly TimeSpan CheckTimeout = CloudStorageClientSettings.Timeout;
    ReplaySubject<DownloadCheckResult> _checkCompleted = new(1);
    ReplaySubject<DownloadProgress> _progress = new();
    CancellationTokenSource? _cancellation;
    IDisposable? _pauses;
    Observable<bool> _pauseStream = Observable.Empty<bool>();

    public DownloadCheckResult? CheckResult { get; private set; }

    /// <summary>The result of the last check, or its failure. Each check creates a new stream.</summary>
    public Observable<DownloadCheckResult> CheckCompleted => _checkCompleted;

    /// <summary>The progress of the current or last download. Late subscribers receive all of it.</summary>
    public Observable<DownloadProgress> Progress => _progress;

    /// <summary>Whether there is a download, even if it is paused.</summary>
    public bool IsDownloading => _cancellation is not null;

    static DrovletLoader? Loader => (Locator.Instance.Resolve<IResourceProvider>() as OstraResourceProvider)?.Loader;

    /// <param name="pauseStream">True when the program pauses, false when it goes on.</param>
    public void Setup(Observable<bool> pauseStream)
    {
        _pauseStream = pauseStream;
        EventBus.Instance.Register<CheckRemoteBundleAction>(OnCheckDownload);
        EventBus.Instance.Register<StartRemoteBundleDownloadAction>(OnStartDownload);
    }

    async void OnCheckDownload(CheckRemoteBundleAction action)
    {
        var completed = _checkCompleted = new(1);
        try
        {
            var loader = Loader ?? throw new InvalidOperationException("OstraResourceProviderが使用されていません (content comes from elsewhere)");
            using var timeout = new CancellationTokenSource(CheckTimeout);
            CheckResult = await loader.Check(timeout.Token);
            completed.OnNext(CheckResult.HasDownload || !CheckResult.IsLocalContentPresent ? CheckResult : new DownloadCheckResult());
            completed.OnCompleted();
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            completed.OnCompleted(Result.Failure(failure));
        }
    }

    async void OnStartDownload(StartRemoteBundleDownloadAction action)
    {
        if (IsDownloading) return;
        if (Loader is not { } loader)
        {
            Log.Error("Locator not have OstraResourceProvider");
            return;
        }
        var progress = _progress = new();
        var cancellation = _cancellation = new CancellationTokenSource();
        var versions = Versions();
        string? reason = null;
        void GiveUp(string why)
        {
            reason = why;
            cancellation.Cancel();
            loader.Resume();
        }
        _pauses = Disposable.Combine(
            _pauseStream.Subscribe(isPaused =>
            {
                if (isPaused) loader.Pause();
                else if (Versions() == versions) loader.Resume();
                else GiveUp("Cancel DownloadRemoteBundle because diff download bundle version");
            }),
            App.Quitting.Subscribe(_ => GiveUp("Cancel DownloadRemoteBundle because OnApplicationPause or Quit")));
        try
        {
            await loader.Download(action.Result, cancellation.Token).ForEachAsync(step =>
            {
                if (step.Done % StepsPerLogLine == 0) Log.Info($"RemoteBundleDownloadStore downloading... {step.Done}/{step.Total}");
                progress.OnNext(step);
            });
            loader.Finish();
            Remember();
            Log.Info("RemoteBundleDownload done");
            End();
            progress.OnCompleted();
        }
        catch (Exception failure)
        {
            End();
            var reported = reason is null ? failure : new DownloadException(reason, failure);
            // The first download runs during the opening story, where nothing else would report the failure.
            EventBus.ExceptionHandler?.Handle(reported);
            progress.OnCompleted(Result.Failure(reported));
        }
    }

    void End()
    {
        _pauses?.Dispose();
        _cancellation?.Dispose();
        _pauses = null;
        _cancellation = null;
    }

    /// <summary>Stores the current versions, so that the next start can tell whether there is something newer.</summary>
    static void Remember()
    {
        if (!StatusAPI.GetIsFirstBundleDownLoad()) StatusAPI.SetIsFirstBundleDownLoad(true);
        VersionAPI.SaveBundleVersion();
    }

    static (int?, string) Versions() => (VersionAPI.Get()?.GameVersion, ResourceVersions.Expected());
}
