using System.Xml;
using System.Xml.Linq;

namespace Ostra.OutGame.Web;

/// <summary>A page from outside: headings, paragraphs and links in their order.</summary>
sealed record WebPage(Uri Address, IReadOnlyList<XElement> Parts)
{
    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(30);

    /// <summary>Loads a page. If it contains anything but headings, paragraphs and links, it opens in the system's browser.</summary>
    /// <param name="errorCode">The error code if there is no response. If the server returns an error, the code is higher by one.</param>
    /// <returns>Null if there is nothing to show here. The page is open in the browser then, or the player has seen an error.</returns>
    public static async Task<WebPage?> LoadAsync(Uri address, int errorCode, CancellationToken cancellation)
    {
        await LoadingScreen.Instance.ShowAsync(LoadingScreenKind.Indicator, cancellation);
        try
        {
            using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
            limit.CancelAfter(Timeout);
            using var answer = await BackendConnection.Http.GetAsync(address, limit.Token);
            if (!answer.IsSuccessStatusCode) TellError(errorCode + 1);
            else if (Read(await answer.Content.ReadAsStringAsync(limit.Token)) is { } parts) return new(address, parts);
            else App.Open(address.AbsoluteUri);
        }
        catch (Exception failure) when (failure is HttpRequestException
            || (failure is OperationCanceledException && !cancellation.IsCancellationRequested))
        {
            Log.Warning($"{address.Host}: {failure.Message}");
            TellError(errorCode);
        }
        finally
        {
            await LoadingScreen.Instance.HideAsync(CancellationToken.None, LoadingScreenKind.Indicator);
        }
        return null;
    }

    static List<XElement>? Read(string markup)
    {
        try
        {
            var parts = XElement.Parse(markup).Element("body")?.Elements().ToList();
            return parts?.TrueForAll(part => part.Name.LocalName is "h1" or "p" or "a") == true ? parts : null;
        }
        catch (XmlException)
        {
            return null;
        }
    }

    static void TellError(int code) => ErrorPopupUtility.ShowClosePopup(ErrorPopupTexts.DefaultErrorTitle,
        ErrorPopupTexts.DefaultErrorDescription(code));
}
