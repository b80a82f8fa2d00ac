/*
 * Connects the festival's store to the main screen and decides how the player enters it. Setup
 * passes the top information to the character and interface views, then waits for the store to say
 * whether the visit is new. A new visit runs the intro before header, footer and music start;
 * otherwise they start at once. The store has to be initialized after Setup, once these
 * subscriptions exist.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Gacha;

/// <summary>The main view of a festival. On the player's first visit, it shows the opening.</summary>
public sealed class FesGachaMainView : SimpleViewBase
{
    const string ShowAnimationKey = "Show";

    FesGachaTopCharacterView _topCharacterView = null!;
    FesGachaTopUIView _topUIView = null!;
    [States("Intro", "Settle")]
    ClipPlayer _playableDirector = null!;
    [States(ShowAnimationKey)]
    ClipPlayer _textBannerAnimator = null!;
    Node _tapBlocker = null!;

    public override void Setup()
    {
        AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Root);
        _tapBlocker.Active = false;
        var store = FesGachaStore.Instance;
        store.TopInfo.Subscribe(top =>
        {
            _topCharacterView.Setup(top.FesGachaId);
            _topUIView.Setup(top);
        }).AddTo(this);
        store.OutOfTerm.Subscribe(_ => GachaPopups.TellOutOfTerm("fes-gacha-out-term-popup", SceneNavigator.GoBack)).AddTo(this);
        store.IsNewVisit.Subscribe(isNew =>
        {
            if (isNew) Node.Run(OpenFestivalAsync);
            else
            {
                Enter();
                _textBannerAnimator.Play(ShowAnimationKey);
            }
        }).AddTo(this);
    }

    async Task OpenFestivalAsync()
    {
        // Blocks taps only during the intro; the blocker is lifted before the header and footer
        // open.
        _tapBlocker.Active = true;
        await _playableDirector.PlayAsTask("Intro", Node.Life);
        _tapBlocker.Active = false;
        Enter();
        _playableDirector.Play("Settle");
        // On a new visit FesGachaTopUIView doesn't play its show animation in its own Setup, so it
        // is played here, and the tutorial is only requested once it has finished.
        await _topUIView.ShowAsync(Node.Life);
        EventBus.Instance.Publish(new ShowTutorialAction(TutorialType.FesGacha));
    }

    /// <summary>
    /// Shared by both kinds of visit. The music starts here and not in Setup, which silences the
    /// music group, so the intro plays without it.
    /// </summary>
    static void Enter()
    {
        SceneNavigator.OpenSubScene(new HeaderSceneContext(ShowAnimationKey, HeaderDisplayMode.SeparateCoinOnly));
        SceneNavigator.OpenSubScene(new FooterSceneContext(SceneNames.OutGameFesGachaTop, ShowAnimationKey));
        GachaMusic.Start();
    }
}

/// <summary>The courier whom the festival is about. Stays hidden when the festival is over.</summary>
public sealed class FesGachaTopCharacterView : Component
{
    Image[] _charaImages = [];
    Image _charaImageBk = null!, _nameImage = null!;

    public void Setup(int fesGachaId)
    {
        foreach (var image in _charaImages) image.Sprite = ResourceLoader.LoadFesGachaCharacter(fesGachaId);
        _charaImageBk.Sprite = ResourceLoader.LoadFesGachaCharacterBack(fesGachaId);
        _nameImage.Sprite = ResourceLoader.LoadFesGachaName(fesGachaId);
        // Activated last, when the sprites of this festival are already in place.
        Node.Active = true;
    }
}
