using System.Globalization;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Title;

/// <summary>
/// The title: a splash, the opening with the logo, then "tap to start". An early tap or key shortens what plays. The look comes from a
/// template of its own, so that an event can bring another one.
/// </summary>
public sealed partial class TitleView : SimpleViewBase
{
    const string Show = "Show", Waiting = "Wait", VariantFolder = "Prefab/OutGame/Title/", UsualVariant = "TitleArea";

    // The progress of the splash animation, from 0 to 1, up to which its logo stays. Then it fades.
    const float SplashSkipPoint = 8f / 13;

    [States(Show)]
    ClipPlayer _splashAnimation = null!;
    Place _bootViewParentTransform = null!;
    BootViewSetting Look { get; set; } = null!;
    bool _openingStarted, _titleCallPlayed, _startEnabled;

    static AudioMixerOperator Audio => AudioMixerOperator.Instance;

    public override void Setup()
    {
        var locale = LocalizationStore.Instance;
        locale.Initialize();
        Look = LoadBootView(VariantName);
        Look.OpeningAnimation.Node.Active = true;
        TitleInfoStore.Instance.TitleDisplayInfoChanged.Subscribe(ShowTitleInfo).AddTo(this);

        SetupStart(locale);
        Look.TitleMenuButton.WhenTapped(() => Node.Run(OpenMenuAsync), canAnswer: () => !_isStarting);
        Look.Twitter.WhenTapped(() => InfoPages.Open(Deployment.Get("news.address")));

        Node.EveryUpdate().Where(_ => Input.WentDown).Subscribe(_ => SkipAhead()).AddTo(this);
        // Keys count when they are released. Otherwise, the Enter that ends the opening would also start the game.
        var isKeyHeld = Node.EveryUpdate().Select(_ => Input.Key(Key.Enter) || Input.Key(Key.Escape)).DistinctUntilChanged();
        isKeyHeld.Skip(1).Where(isHeld => !isHeld).Subscribe(_ => SkipAhead()).AddTo(this);
        // The splash fades away over the first frame of the opening, which stands still until then.
        Look.OpeningAnimation.Speed = 0;
        Look.OpeningAnimation.Play(Show);
        _splashAnimation.Play(Show, EndSplash);
        var events = Look.TitleAnimationEventTrigger;
        events.OnPopTitleAnimation.Subscribe(_ => PlayTitleCall()).AddTo(this);
        events.OnPlayPopSe.Subscribe(_ => PlayLogoSe()).AddTo(this);
        events.OnFinishedTitleAnimation.Subscribe(_ => EnableStart()).AddTo(this);
    }

    /// <summary>The title of a limited edition is only shown after the tutorial, so that players know the usual one first.</summary>
    static string VariantName
    {
        get
        {
            var edition = TitleStore.LimitedEditionTitle;
            if (edition is "" or AppConstants.UnsetText) return UsualVariant;
            return Settings.GetInt(SettingKeys.IsTutorialCompleted) == 1 ? edition : UsualVariant;
        }
    }

    BootViewSetting LoadBootView(string variantName)
    {
        var scene = Scenes.Active.Name;
        var template = AppServices.ResourceProvider?.LoadOnScene<Template>(VariantFolder + variantName, scene)
            ?? AppServices.ResourceProvider?.LoadOnScene<Template>(VariantFolder + UsualVariant, scene)
            ?? throw new InvalidOperationException("the title has no template");
        return template.Create(_bootViewParentTransform.Node).Get<BootViewSetting>()!;
    }

    async Task OpenMenuAsync()
    {
        // The check needs the player's data, which is only loaded once the game is initialized. Before that, the check is part of the
        // initialization, which menu entries start if they need it.
        if (OstraApplicationStarter.Runner.IsInitialized && await TallisHelper.ValidateInterruptionOnStartAsync(Node.Life)) return;
        TitleMenuPopup.Open(Node);
    }

    void ShowTitleInfo(TitleDisplayInfo info)
    {
        Look.AppVer.Value = LocalizedText.Format("title-view-app-ver", info.AppVersion);
        Look.UserId.Value = LocalizedText.Format("title-view-user-id", info.UserId);
        Look.UserId.Node.Active = info.UserId != AppConstants.UnsetText;
        var country = info.Country == CountryType.NonContry ? CountryType.Japan : info.Country;
        if (Look.BackGroundBlack is { } ground) ground.Sprite = ResourceLoader.LoadTitleBackground(country) ?? ground.Sprite;
        if (Look.BackGroundColor is { } colour) colour.Sprite = ResourceLoader.LoadTitleBackgroundColour(country) ?? colour.Sprite;
    }

    void SkipAhead()
    {
        if (!_openingStarted)
        {
            if (_splashAnimation[Show] is { Progress: <= SplashSkipPoint } splash) splash.Progress = SplashSkipPoint;
            StartOpening();
        }
        else if (!_titleCallPlayed && !_startEnabled && Look.OpeningAnimation[Show] is { } opening)
            opening.Progress = Math.Max(opening.Progress, Look.AnimationSkipNormalizedTime);
    }

    void EndSplash()
    {
        _splashAnimation.Node.Active = false;
        StartOpening();
    }

    void StartOpening()
    {
        if (_openingStarted) return;
        _openingStarted = true;
        if (Look.BgmName is not "")
            Audio.Play(SoundCatalogue.Group.Bgm.Root, SoundCatalogue.Bgm.Root + Look.BgmName, isLoop: true, bindOnScene: false);
        Look.OpeningAnimation.Speed = 1;
        Look.OpeningAnimation.Play(Show, EnableStart);
    }

    void EnableStart()
    {
        if (_startEnabled) return;
        _startEnabled = true;
        _splashAnimation.Node.Active = false;
        // Players who have skipped the animation up to here haven't heard it yet.
        PlayTitleCall();
        Look.OpeningAnimation.Play(Waiting);
        Look.TapBlocker.Active = false;
    }

    void PlayLogoSe()
    {
        if (Look.SeLogoEffectName is not "")
            Audio.Play(SoundCatalogue.Group.Se.Root, SoundCatalogue.Se.Root + Look.SeLogoEffectName, isLoop: false, bindOnScene: false);
    }

    void PlayTitleCall()
    {
        if (_titleCallPlayed) return;
        _titleCallPlayed = true;
        if (Look.TitleCallVoicePath is "" || Look.TitleCallVoiceCount < 1) return;
        var voice = Dice.Shared.Range(1, Look.TitleCallVoiceCount + 1).ToString("D2", CultureInfo.InvariantCulture);
        Audio.PlayOneShot(SoundCatalogue.Group.Voice.Voice1,
            SoundCatalogue.Voice.TitleFolder + string.Format(CultureInfo.InvariantCulture, Look.TitleCallVoicePath, voice), bindOnScene: true);
    }
}
