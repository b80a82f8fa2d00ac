using Shared.Audio;

namespace Ostra.OutGame.Web;

/// <summary>
/// Shows a page from outside over the game. Its links lead on in the same window, or to the browser when they leave the site.
/// </summary>
public abstract class WebViewPopup : ClosePopup
{
    Text _headerText = null!;
    ScrollArea _scrollView = null!;
    Node _rows = null!;
    Template _heading = null!, _paragraph = null!, _link = null!;
    int _errorCode;

    /// <summary>Shows a page, and waits until the player has closed it. Returns at once if there is nothing to show.</summary>
    protected static async Task VisitAsync<T>(string header, string address, int errorCode, CancellationToken cancellation) where T : WebViewPopup
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || await WebPage.LoadAsync(uri, errorCode, cancellation) is not { } page)
            return;
        var popup = AppServices.PopupProvider.Provide<T>();
        var closed = popup.OnClose.FirstAsync(cancellation);
        popup._headerText.Value = header;
        popup._errorCode = errorCode;
        popup.Show(page);
        popup.Setup(useDefaultButtonSE: true);
        await closed;
    }

    void Show(WebPage page)
    {
        foreach (var old in _rows.Children.ToArray()) old.Destroy();
        foreach (var part in page.Parts)
        {
            if (part.Name.LocalName != "a")
            {
                (part.Name.LocalName == "h1" ? _heading : _paragraph).Create<Text>(_rows).Value = part.Value;
                continue;
            }
            var link = _link.Create<CommonTextButton>(_rows);
            link.Setup(part.Value, SoundCatalogue.Se.Collect);
            link.WhenTapped(() => Follow(page.Address, (string?)part.Attribute("href") ?? ""));
        }
        _scrollView.Offset = default;
    }

    void Follow(Uri from, string link)
    {
        if (link.StartsWith(RewardLinkRewriter.Scheme, StringComparison.Ordinal)) App.Open(RewardLinkRewriter.Rewrite(link));
        else if (Uri.TryCreate(from, link, out var target) && target.Host == from.Host)
        {
            Node.Run(async () =>
            {
                if (await WebPage.LoadAsync(target, _errorCode, Node.Life) is { } page) Show(page);
            });
        }
        else App.Open(link);
    }
}

/// <summary>Partners' offers that earn gems. What was earned waits in the gift box afterwards.</summary>
public sealed class OfferWallWebView : WebViewPopup
{
    public static async Task VisitAsync(CancellationToken cancellation) =>
        await VisitAsync<OfferWallWebView>(LocalizedText.Get("label-offer-wall-web-view-title"),
            await GameApi.Instance.FetchOfferWallAddress(cancellation), errorCode: 70000, cancellation);
}

/// <summary>The form in which winners of the scratch cards say how their prize should reach them.</summary>
public sealed class ScratchFormWebView : WebViewPopup
{
    public static Task VisitAsync(string address, CancellationToken cancellation) =>
        VisitAsync<ScratchFormWebView>(CommonTexts.GetText("scratch_lottery_successful_candidate_form_header_text"), address, errorCode: 90000, cancellation);
}
