namespace Ostra.Tests.Support;

public sealed class InfoPagesTests : StoresTest, IHost
{
    readonly List<string> _shown = [];

    bool IHost.Open(string address)
    {
        _shown.Add(address);
        return true;
    }

    void IHost.CopyText(string text) { }
    void IHost.Notify(string title, string text) { }

    [Fact]
    public void Every_info_page_is_included_in_every_language()
    {
        App.Host = this;
        var before = TextTables.Language;
        try
        {
            foreach (var language in Enum.GetValues<Language>())
            {
                TextTables.Language = language;
                string[] addresses =
                [
                    .. new[] { "terms_url", "privacy_url", "license_url", "precautions_url" }.Select(key => CommonTexts.GetText(key)),
                    Deployment.Get("news.address"), Deployment.Get("privacy.address"),
                ];
                // The others are on the web.
                string[] pages = [.. addresses.Where(address => address.StartsWith("page:", StringComparison.Ordinal))];
                foreach (var page in pages)
                {
                    Assert.True(File.Exists(App.PageOf(language.Code(), page["page:".Length..])), $"src/Toolkit/pages/{language.Code()} has no \"{page}\"");
                    InfoPages.Open(page);
                }
                Assert.Equal(pages.Length, _shown.Count);
                Assert.All(_shown, address => Assert.Contains($"/{language.Code()}/", address));
                _shown.Clear();
            }
            Assert.False(App.OpenPage(App.PageOf("en", "../../deployment")));
        }
        finally
        {
            App.Host = null;
            TextTables.Language = before;
        }
    }
}
