using Ostra.Desktop;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;

namespace Ostra.Tests;

public sealed class TutorialDoubleClickTests : ContentTest
{
    /// <summary>On the last page, the button to close the popup is where the one to go on was.</summary>
    [Fact]
    public void A_double_click_turns_only_one_page_of_a_lesson()
    {
        var popup = Open<TutorialSlidePopup>();
        popup.Setup([.. Enumerable.Range(1, 3).Select(page => new HelpPage(TutorialType.None, TutorialContentType.Image, page, $"page {page}", "", ""))]);
        var isClosed = false;
        popup.OnClose.Subscribe(_ => isClosed = true);
        Loop.RunFor(2);
        var key = popup.Node.All<CommonTextButton>().First(button => button.Node.IsActive).Box.MiddleOnScreen;
        for (var page = 2; page <= 3; page++)
        {
            Click(key, times: 2);
            Assert.True(Says(popup, $"page {page}") && !isClosed);
        }
        Click(key, times: 2);
        Assert.True(isClosed);
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 2)]
    [InlineData(5, 5)]
    public void A_double_click_skips_no_message_of_a_lesson_but_quick_clicks_go_on(int clicks, int shown)
    {
        var popup = Open<TutorialMessagePopup>();
        popup.Setup([.. Enumerable.Range(1, 9).Select(message => new TutorialMessage($"{message}"))]);
        Loop.RunFor(2);
        Click(new(320, 600), clicks);
        Assert.Equal(shown, popup.CurrentShownMessageIndex.CurrentValue);
    }

    static bool Says(Component view, string words) => view.Node.All<Text>().Any(text => text.Value == words);

    static T Open<T>() where T : BasePopup
    {
        var canvas = Node.Create("canvas").Add<Canvas>();
        canvas.Camera = Node.Create("eye").Add<Camera>();
        return Assets.Load<Template>($"Prefab/Popup/{typeof(T).Name}")!.Create(canvas.Node).Get<T>()!;
    }

    static void Click(System.Numerics.Vector2 at, int times)
    {
        for (var click = 0; click < times; click++)
        {
            HeadlessGame.TapAt(at);
            Loop.RunFor(.1f);
        }
        Loop.RunFor(1);
    }
}
