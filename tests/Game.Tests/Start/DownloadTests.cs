/*
 * Checks that a resource download which fails halfway sends the player back to the title, and that
 * a second attempt from there reaches the right map. The test wraps the backend handler in Line
 * and each Pack in Borrowed before it starts the game. AcceptDownload then runs twice, first
 * cutting the line just before the tap, then with the line restored.
 */
using Ostra.OutGame.ResourceDownload;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.Start;

public sealed class DownloadTests : GameTest
{
    [Theory]
    [InlineData(TutorialStep.Complete, SceneNames.OutGameMap)]
    [InlineData(TutorialStep.Deck, SceneNames.OutGameTutorialMap)]
    public void A_download_that_breaks_off_leads_back_to_the_title_and_is_finished_from_there(TutorialStep step, string next)
    {
        var line = new Line(BackendConnection.Handler!);
        BackendConnection.Handler = line;
        // The array is taken first because the loop changes the sources it came from.
        foreach (var pack in Assets.Sources.OfType<Pack>().ToArray())
        {
            Assets.RemoveSource(pack);
            Assets.AddSource(new Borrowed(pack));
        }
        SkipFirstSteps();
        RecordStore.Instance.Change(StatusAPI.GetStatus(), status => status.TutorialStatus = (int)step);
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        // The line breaks only once the offer is on screen, so all earlier requests succeed and
        // only the download fails.
        AcceptDownload(() => line.IsBroken = true);
        WaitUntil("the player is told", () => Find<ResourceDownloadRootView>() is not null
            && Find<CommonPopup>()?.CloseButtonInput is CommonButton { Node.IsActive: true });
        Assert.Null(Find<ProgressBarView>());
        line.IsBroken = false;
        Loop.RunFor(.5f);
        Tap((CommonButton)Find<CommonPopup>()!.CloseButtonInput);

        TapToStart();
        AcceptDownload();
        ReachScene(next);
    }

    static void AcceptDownload(Action? before = null)
    {
        WaitUntil("the download is offered", () => Find<CommonPopup>()?.YesButton.Node.IsActive == true);
        Loop.RunFor(.5f);
        before?.Invoke();
        Tap(Find<CommonPopup>()!.YesButton);
    }

    /// <summary>Hides that a pack came with the game, so that there is something to download.</summary>
    sealed class Borrowed(IAssetSource pack) : IAssetSource
    {
        public byte[]? Read(string path) => pack.Read(path);
        public bool Has(string path) => pack.Has(path);
        public IEnumerable<string> Below(string folder) => pack.Below(folder);
    }

    /// <summary>Once broken, it lets everything through but downloads.</summary>
    sealed class Line(HttpMessageHandler line) : HttpMessageHandler
    {
        /// <summary>
        /// An invoker is needed because a handler's own SendAsync is protected; disposeHandler:
        /// false leaves the wrapped handler to its owner.
        /// </summary>
        readonly HttpMessageInvoker _line = new(line, disposeHandler: false);

        public bool IsBroken { get; set; }

        /// <summary>
        /// A request to /resources/x throws while broken, whereas /api/x still goes through.
        /// </summary>
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token) =>
            IsBroken && request.RequestUri!.AbsolutePath.StartsWith("/resources/", StringComparison.Ordinal)
                ? throw new HttpRequestException("no connection") : _line.SendAsync(request, token);
    }
}
