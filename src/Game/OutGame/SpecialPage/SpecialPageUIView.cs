using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.SpecialPage;

/// <summary>Shows the page for the current state of the fair: a countdown at first, then the main page.</summary>
public sealed class SpecialPageUIView : SimpleViewBase
{
    Node _rootTransform = null!;
    CommonButton _backButton = null!;
    [States("Show", "Hide")]
    ClipPlayer _backButtonAnimation = null!;

    public override void Setup()
    {
        var store = SpecialPageStore.Instance;
        store.PageShown.Subscribe(Open).AddTo(this);
        store.VisibilityChanged.Where(visibility => visibility != SpecialPageVisibility.None).Subscribe(visibility =>
        {
            _backButton.Node.Active = true;
            _backButtonAnimation.Play(visibility == SpecialPageVisibility.Show ? "Show" : "Hide");
        }).AddTo(this);
        _backButton.WhenTapped(() => SceneNavigator.GoBack(), SoundCatalogue.Se.Close);
        _backButton.Node.Active = false;
        // The fair may have ended while its button was still on the map.
        if (store.CurrentPage is null) SceneNavigator.GoBack();
    }

    void Open(SpecialPageDto page)
    {
        foreach (var old in _rootTransform.Children.ToArray()) old.Destroy();
        if (page.IsCountdown)
        {
            ResourceLoader.LoadSpecialPageCountdownTemplate(page.UiPath)?.Create<SpecialPageCountdownView>(_rootTransform)
                .Setup(page.Remaining, page.Character);
            return;
        }
        ResourceLoader.LoadSpecialPageMainTemplate(page.UiPath)?.Create<SpecialPageMainView>(_rootTransform).Setup(page);
        if (!page.IsSeen) EventBus.Instance.Publish(new MarkSpecialPageSeenAction());
    }

    /// <summary>Shows the courier, unless <paramref name="place"/> is null, and plays their greeting.</summary>
    internal static void Greet(Component page, SpecialPageCharacterDTO? character, string voices, Node? place)
    {
        if (character is null) return;
        if (place is not null && character.CharacterImagePath.Length > 0)
            Assets.Load<Template>("Prefab/" + character.CharacterImagePath)?.Create(place);
        if (character.VoicePath.Length > 0)
            LoadingScreen.WhenGone(page, () =>
                AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Voice.Root, $"Audio/Voice/{voices}/{character.VoicePath}", false));
    }
}

/// <summary>Counts down to the opening of the fair.</summary>
public sealed class SpecialPageCountdownView : Component
{
    const string Texts = "special-page-countdown-view-";

    Text _countdownDaysText = null!, _countdownHoursText = null!, _countdownMinutesText = null!;
    Text _daysUnit = null!, _hoursUnit = null!;
    Node _characterImageArea = null!;
    CommonButton _voiceButton = null!;
    [States("Show", "Hide")]
    ClipPlayer _countdownViewAnimation = null!;

    public void Setup(TimeSpan left, SpecialPageCharacterDTO? character)
    {
        _countdownDaysText.Value = $"{left.Days:D2}";
        _countdownHoursText.Value = $"{left.Hours:D2}";
        _countdownMinutesText.Value = $"{left.Minutes:D2}";
        if (left.Days == 1) _daysUnit.Value = LocalizedText.Get(Texts + "day");
        if (left.Hours == 1) _hoursUnit.Value = LocalizedText.Get(Texts + "hour");
        SpecialPageUIView.Greet(this, character, "LoginBonus", _characterImageArea);
        _voiceButton.Node.Active = false;
        _voiceButton.WhenTapped(() => SpecialPageUIView.Greet(this, character, "LoginBonus", null));
        // Otherwise, the countdown would be seen while the loading screen fades, before it comes in.
        _countdownViewAnimation.Play1Frame("Show");
        SpecialPageStore.Instance.VisibilityChanged.Where(visibility => visibility != SpecialPageVisibility.None).Subscribe(visibility =>
        {
            _voiceButton.Node.Active = true;
            _countdownViewAnimation.Play(visibility == SpecialPageVisibility.Show ? "Show" : "Hide");
        }).AddTo(this);
    }
}
