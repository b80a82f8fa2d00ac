using Shared.Audio;
using Shared.UI;
using Shared.Utility;
using Shared.Utility.Resource.Provider;

namespace Shared.Tests.UI;

public sealed class PopupTests : ToolkitTest
{
    const string Ask = "Prefab/Popup/AskPopup";

    public sealed class AskPopup : BasePopup
    {
        CommonTextButton _yesButton = null!, _closeButton = null!;
        public override IButtonInput YesButtonInput => _yesButton;
        public override IButtonInput CloseButtonInput => _closeButton;
        public void Setup() => Setup(useDefaultButtonSE: true);
    }

    sealed class TwicePopup : BasePopup
    {
        public override IButtonInput YesButtonInput => ButtonInputs.Empty;
        public override IButtonInput CloseButtonInput => ButtonInputs.Empty;
    }

    static readonly TextAssetSource Content = new()
    {
        [TemplateIndex.AssetPath] = $"AskPopup\t{Ask}\nAskPopup\tPrefab/Popup/Other\nOther.AskPopup\tPrefab/Other/AskPopup\n"
            + "TwicePopup\ta\nTwicePopup\tb\nCommonPopup\tPrefab/Popup/CommonPopup\n",
        ["Prefab/Button"] = """<CommonButton box="0 0 9 9"/>""",
        ["Prefab/FastButton"] = """<CommonButton box="0 0 9 9" tapGuard="0"/>""",
        ["Prefab/Popup/CommonPopup"] = """
            <CommonPopup>
              <Clip name="Show" alpha="0 0, .2 1"/>
              <Clip name="Hide" alpha="0 1, .2 0"/>
              <Image color="#000000" size="fill"/>
              <Text field="_titleView"/>
              <ScrollArea field="_contentScrollView" box="0 300 200 100"><Text field="_contentView"/></ScrollArea>
              <CommonTextButton field="_yesButton" box="0 0 200 100"><Text field="_view" value="Yes"/></CommonTextButton>
              <CommonTextButton field="_closeButton" box="300 0 200 100"><Text field="_view" value="No"/></CommonTextButton>
            </CommonPopup>
            """,
        [Ask] = """
            <AskPopup>
              <Clip name="Show" alpha="0 0, .2 1"/>
              <Clip name="Hide" alpha="0 1, .2 0"/>
              <CommonTextButton field="_yesButton" box="0 0 200 100"><Text field="_view" value="Yes"/></CommonTextButton>
              <CommonTextButton field="_closeButton" box="300 0 200 100"><Text field="_view" value="No"/></CommonTextButton>
            </AskPopup>
            """,
    };

    sealed class Loader : IResourceProvider
    {
        public T? Load<T>(string path) where T : class => Assets.Load<T>(path);
        public T? LoadOnScene<T>(string path, string? bindSceneName) where T : class => Assets.Load<T>(path);
        public Task<T?> LoadAsync<T>(string path) where T : class => Assets.LoadAsync<T>(path);
        public Task<T?> LoadOnSceneAsync<T>(string path, string? bindSceneName) where T : class => Assets.LoadAsync<T>(path);
        public T[] LoadAll<T>(string path) where T : class => Assets.LoadAll<T>(path);
        public T[] LoadAllOnScene<T>(string path, string? bindSceneName) where T : class => Assets.LoadAll<T>(path);
        public void LoadBundledScene(string name) { }
        public void LoadBundledSceneOnScene(string name, string? bindSceneName) { }
        public void UnLoadResource(string path) => Assets.Unload(path);
        public void UnLoadAllResource() => Assets.UnloadAll();
    }

    static PopupProvider Popups => PopupProvider.Instance;

    public PopupTests()
    {
        Assets.Reset();
        Assets.AddSource(Content);
        ComponentRegistry.Register(typeof(PopupTests).Assembly, typeof(BasePopup).Assembly);
        Layers.Name(9, "Popup");
        Locator.Instance.Register<IResourceProvider>(new Loader());
        Popups.Setup(Camera.Screen, 10000);
    }

    static AskPopup Open()
    {
        var popup = Popups.Provide<AskPopup>();
        popup.Setup();
        Loop.RunFor(.3f);
        return popup;
    }

    static void Tap(float x, float fromTop)
    {
        Input.PressAt(0, new(x, 1136 - fromTop));
        Loop.Step(1 / 60f);
        Input.ReleaseAt(0, new(x, 1136 - fromTop));
        Loop.Step(1 / 60f);
    }

    [Fact]
    public void Either_button_closes_a_popup_once_and_the_last_popup_closes_their_scene()
    {
        var closed = 0;
        var first = Open();
        first.OnClose.Subscribe(_ => closed++);
        var second = Open();
        Assert.Equal(2, Popups.PopupCount);
        Tap(400, 50);
        Tap(100, 50);
        Loop.RunFor(.3f);
        Assert.False(second.IsAlive());
        Assert.Equal((0, 1), (closed, Popups.PopupCount));
        Loop.RunFor(1);
        Tap(100, 50);
        Loop.RunFor(.3f);
        Assert.Equal((1, 0), (closed, Popups.PopupCount));
        Assert.Empty(Engine.Scenes.Names);
    }

    /// <summary>The second popup opens before or after the first one closes, or after it was hidden, as the popups of the game do.</summary>
    [Theory, InlineData(false), InlineData(true), InlineData(false, true)]
    public void The_screen_stays_dark_while_one_popup_takes_the_place_of_another(bool opensFirst, bool isHidden = false)
    {
        static CommonPopup Ask()
        {
            var question = Popups.Provide<CommonPopup>();
            question.Setup("Leave?", "", "Yes", "No");
            return question;
        }
        static float Darkness() => 1 - Popups.NiaCanvas!.Node.All<Image>().Where(image => image.Sprite is null)
            .Aggregate(1f, (light, image) => light * (1 - image.Color.Alpha * (image.Node.Above<CanvasGroup>()?.Alpha ?? 1)));

        var first = Ask();
        Loop.RunFor(.3f);
        if (opensFirst) Ask();
        if (isHidden) Assert.True(Popups.InvisualizePopupGroup(out _));
        else first.HideImmediately();
        if (!opensFirst) Ask();
        for (var frame = 0; frame < 20; frame++)
        {
            Loop.Step(1 / 60f);
            Assert.InRange(Darkness(), .7f, 1);
        }
        // Nothing is left behind.
        Assert.Equal(isHidden ? 2 : 1, Popups.NiaCanvas!.Node.Children.Count);
    }

    [Fact]
    public void A_closing_popup_ignores_further_taps()
    {
        var popup = Open();
        var agreed = 0;
        var declined = 0;
        popup.YesButtonInput.OnClick.Subscribe(_ => agreed++);
        popup.CloseButtonInput.OnClickOnce.Subscribe(_ => declined++);
        Tap(400, 50);
        Tap(100, 50);
        Assert.True(popup.IsAlive());
        Assert.Equal((0, 1), (agreed, declined));
    }

    [Fact]
    public void Hurried_taps_and_swipes_do_not_answer_a_question()
    {
        var agreed = 0;
        Tap(100, 50);
        var popup = Open();
        popup.YesButtonInput.OnClick.Subscribe(_ => agreed++);
        for (var taps = 0; taps < 4; taps++)
        {
            Tap(100, 50);
            Loop.RunFor(.1f);
        }
        Loop.RunFor(1);
        Input.PressAt(0, new(50, 1086));
        Input.MoveTo(0, new(100, 1086));
        Input.ReleaseAt(0, new(100, 1086));
        Loop.RunFor(1);
        Assert.Equal((0, true), (agreed, popup.IsAlive()));
        Tap(100, 50);
        Assert.Equal(1, agreed);
    }

    static void Press(Key key)
    {
        Input.PressKey(key);
        Loop.Step(1 / 60f);
        Input.ReleaseKey(key);
        Loop.RunFor(.5f);
    }

    [Fact]
    public void Escape_closes_the_popup_in_front_and_Enter_only_agrees_to_plain_questions()
    {
        // Two scenes that are open at once have one each.
        for (var scene = 0; scene < 2; scene++) Node.Create("keys").Add<KeyboardNavigation>();
        var first = Open();
        var second = Open();
        var agreed = 0;
        second.YesButtonInput.OnClick.Subscribe(_ => agreed++);
        Press(Key.Enter);
        Assert.Equal((0, 2), (agreed, Popups.PopupCount));
        Press(Key.Escape);
        Assert.Equal((true, false), (first.IsAlive(), second.IsAlive()));

        var question = Popups.Provide<CommonPopup>();
        question.Setup("Leave?", "", "Yes", "No");
        question.YesButtonInput.OnClick.Subscribe(_ => agreed++);
        Loop.RunFor(.3f);
        Press(Key.Enter);
        Assert.Equal((1, 1), (agreed, Popups.PopupCount));

        // The only button of a popup can't be the wrong one.
        ((CommonButton)first.YesButtonInput).Node.Active = false;
        Press(Key.Enter);
        Assert.Equal(0, Popups.PopupCount);
    }

    [Fact]
    public void Hidden_popup_groups_can_be_shown_again_in_any_order()
    {
        var first = Open();
        Assert.True(Popups.InvisualizePopupGroup(out var one));
        var second = Open();
        Assert.True(Popups.InvisualizePopupGroup(out var two));
        Assert.False(Popups.InvisualizePopupGroup(out var none));
        Popups.VisualizeCurrentPopupGroup(one);
        Popups.VisualizeCurrentPopupGroup(two);
        Popups.VisualizeCurrentPopupGroup(none);
        Assert.All([first, second], p => Assert.Equal(1, p.Get<CanvasGroup>()!.Alpha));
    }

    /// <summary>Taps follow each other within 0.6 s, and a question comes up under the finger.</summary>
    [Fact]
    public void Repeated_taps_answer_no_new_question_but_close_popups_that_the_player_has_seen()
    {
        for (var tap = 0; tap < 3; tap++) TapAfter(.4f, 100);
        var question = Open();
        TapAfter(.4f, 100);
        Assert.False(question.IsClosing);
        TapAfter(.6f, 100);
        Loop.RunFor(.3f);
        Assert.False(question.IsAlive());

        Open();
        Open();
        Loop.RunFor(1);
        for (var tap = 0; tap < 2; tap++) TapAfter(.4f, 400);
        Loop.RunFor(.3f);
        Assert.False(Popups.HasPopup);

        static void TapAfter(float pause, float x)
        {
            Loop.RunFor(pause);
            Tap(x, 50);
        }
    }

    [Theory]
    [InlineData(.8f, 1)]
    [InlineData(.3f, 6)]
    public void Repeated_taps_pay_or_give_up_only_after_a_pause_or_after_seconds(float pause, int taps)
    {
        Tap(100, 50);
        var question = Open();
        foreach (var answer in question.Node.All<CommonButton>()) answer.NeedsRest = true;
        TapOn(.3f, 12);
        Assert.False(question.IsClosing);
        TapOn(pause, taps);
        Loop.RunFor(.3f);
        Assert.False(question.IsAlive());

        static void TapOn(float pause, int taps)
        {
            for (; taps > 0; taps--)
            {
                Loop.RunFor(pause);
                Tap(100, 50);
            }
        }
    }

    [Fact]
    public void A_missing_popup_fails_and_leaves_nothing_behind()
    {
        var active = Engine.Scenes.Active;
        Assert.Throws<InvalidOperationException>(() => Popups.Provide<AskPopup>("Prefab/Popup/Nothing"));
        Assert.Contains("no template", Assert.Throws<InvalidOperationException>(() => Popups.Provide<BasePopup>()).Message);
        Assert.Contains("a, b", Assert.Throws<InvalidOperationException>(() => Popups.Provide<TwicePopup>()).Message);
        Loop.Step(.1f);
        Assert.Equal(active, Engine.Scenes.Active);
        Assert.False(Popups.HasPopup);
        Assert.Empty(Engine.Scenes.Names);
    }

    [Theory]
    [InlineData("Prefab/Button", 1)]
    [InlineData("Prefab/FastButton", 2)]
    public void A_second_tap_within_a_second_does_not_count_unless_the_button_is_told_otherwise(string template, int counted)
    {
        var button = Assets.Load<Template>(template)!.Create<CommonButton>(Open().Node);
        var taps = 0;
        button.Setup(SoundCatalogue.Se.Close);
        button.OnClickDefendChattering.Subscribe(_ => taps++);
        for (var i = 0; i < 2; i++, Loop.Step(.1f)) button.Get<Button>()!.Click();
        Assert.Equal(counted, taps);
    }

    [Fact]
    public void A_button_that_leads_to_a_scene_works_again_only_if_the_change_failed()
    {
        var button = Assets.Load<Template>("Prefab/FastButton")!.Create<CommonButton>(Open().Node);
        var tries = 0;
        var heard = 0;
        var way = new TaskCompletionSource<bool>();
        button.LeadsInto(() =>
        {
            tries++;
            return way.Task;
        });
        button.OnClick.Subscribe(_ => heard++);
        Action[] ends = [() => way.SetResult(false), () => way.SetException(new IOException()), () => way.SetResult(true)];
        foreach (var end in ends)
        {
            way = new();
            for (var tap = 0; tap < 2; tap++, Loop.Step(.1f)) button.Get<Button>()!.Click();
            end();
            Loop.Step(.1f);
        }
        button.Get<Button>()!.Click();
        Assert.Equal((ends.Length, ends.Length), (tries, heard));
    }

    [Fact]
    public void A_tap_blocks_the_other_buttons_of_its_group_for_a_moment()
    {
        var popup = Open();
        var passed = new List<string>();
        foreach (var (name, button) in new[] { ("yes", (CommonButton)popup.YesButtonInput), ("no", (CommonButton)popup.CloseButtonInput) })
        {
            button.OnClickGroupDefendChattering.Subscribe(_ => passed.Add(name));
        }
        ((CommonButton)popup.YesButtonInput).Get<Button>()!.Click();
        Loop.RunFor(.1f);
        ((CommonButton)popup.CloseButtonInput).Get<Button>()!.Click();
        Loop.RunFor(1);
        Assert.Equal(["yes"], passed);
        Assert.True(ButtonInputs.Empty.OnClickAsync.IsCompleted);
    }
}
