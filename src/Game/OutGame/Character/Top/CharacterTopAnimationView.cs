/*
 * Changes pages by hiding the one that is open and then showing the next. Open leaves the top page
 * for another one, and Close goes back to it. Both run inside Turn, whose flag lets one change run
 * at a time, so a call made meanwhile returns without doing anything.
 */
namespace Ostra.OutGame.Character;

/// <summary>Switches between the pages of the crew's main screen. Their buttons appear one after another, and disappear in reverse order.</summary>
public sealed class CharacterTopAnimationView : Component
{
    const string Show = "Show", Hide = "Hide";

    Node _charaTopUI = null!, _charaGrowUI = null!, _cardGrowUI = null!, _groupLevelUI = null!;
    [States(Show, Hide)]
    ClipPlayer[] _charaTopAnimeList = [], _charaGrowAnimeList = [], _cardGrowAnimeList = [], _groupLevelAnimeList = [];
    float _delayAnimationSecond = .1f;
    bool _isTurning;

    public Task ShowCharaTopUI() => Turn(() => ShowPage(_charaTopAnimeList, _charaTopUI));
    public Task ShowCharaGrowUI() => Open(_charaGrowAnimeList, _charaGrowUI);
    public Task ShowCardGrowUI() => Open(_cardGrowAnimeList, _cardGrowUI);
    public Task ShowGroupLevelUI() => Open(_groupLevelAnimeList, _groupLevelUI);
    public Task HideCharaGrowUI() => Close(_charaGrowAnimeList, _charaGrowUI);
    public Task HideCardGrowUI() => Close(_cardGrowAnimeList, _cardGrowUI);
    public Task HideGroupLevelUI() => Close(_groupLevelAnimeList, _groupLevelUI);

    Task Open(ClipPlayer[] buttons, Node page) => Turn(async () =>
    {
        // Skipped if the top page isn't showing, for example when a page is opened before it has
        // ever appeared.
        if (_charaTopUI.IsActive) await HidePage(_charaTopAnimeList, _charaTopUI);
        await ShowPage(buttons, page);
    });

    Task Close(ClipPlayer[] buttons, Node page) => Turn(async () =>
    {
        if (page.IsActive) await HidePage(buttons, page);
        await ShowPage(_charaTopAnimeList, _charaTopUI);
    });

    /// <summary>Ignores further calls while a page is changing. Otherwise two pages could end up open.</summary>
    async Task Turn(Func<Task> turn)
    {
        if (_isTurning) return;
        _isTurning = true;
        try
        {
            await turn();
        }
        finally
        {
            // Reset even if a wait is cancelled or throws. Otherwise the flag would stay set and
            // no page could change again.
            _isTurning = false;
        }
    }

    async Task ShowPage(ClipPlayer[] buttons, Node page)
    {
        // The buttons are hidden before the page is activated, so that they don't all flash up at
        // once before their turn.
        foreach (var button in buttons) button.Node.Active = false;
        page.Active = true;
        foreach (var button in buttons)
        {
            // The wait comes before each button, so with a delay of 0.1 seconds the third one
            // appears after about 0.3.
            await Wait.Seconds(_delayAnimationSecond, Node.Life);
            button.Node.Active = true;
            button.Play(Show);
        }
    }

    async Task HidePage(ClipPlayer[] buttons, Node page)
    {
        foreach (var button in buttons.Reverse())
        {
            await Wait.Seconds(_delayAnimationSecond, Node.Life);
            button.Play(Hide);
        }
        // A page without buttons has nothing to wait for, and a missing Hide state counts as
        // finished.
        if (buttons is [var last, ..]) await Wait.Until(() => last[Hide] is not { Progress: < 1 }, Node.Life);
        page.Active = false;
    }
}
