using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Header;

/// <summary>The main menu: everything that has no place of its own on the map.</summary>
public sealed class MenuPopup : BasePopup
{
    const int CountLimit = 100;

    CommonButton _closeButton = null!, _itemListButton = null!, _profileButton = null!, _friendButton = null!, _settingButton = null!;
    CommonButton _purchaseButton = null!;
    CommonButton _helpButton = null!, _limitedOpeningButton = null!, _countryOpeningButton = null!, _storyButton = null!;
    CommonButton _ageRegisterButton = null!;
    Box _friendRequestCountNoti = null!, _otherButtonArea = null!;
    Text _friendRequestCountText = null!;
    bool _isBusy;

    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(int friendRequestCount, IReadOnlyList<LimitedStoryDto> limitedStories)
    {
        _closeButton.Setup(SoundCatalogue.Se.Collect);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        Bind(_itemListButton, () => KeepBusy(AppServices.PopupProvider.Provide<OwnedItemListPopup>(), popup => popup.Setup()));
        Bind(_profileButton, () => SceneNavigator.OpenDeepLink(SceneNames.OutGameUserProfile));
        Bind(_friendButton, () => SceneNavigator.ChangeScene(new FriendMenuSceneContext()));
        Bind(_settingButton, () => KeepBusy(AppServices.PopupProvider.Provide<OptionPopup>(), popup => popup.Setup()));
        Bind(_purchaseButton, () => EventBus.Instance.Publish(new OpenCurrencyPurchaseAction()));
        Bind(_helpButton, () => KeepBusy(AppServices.PopupProvider.Provide<HelpPopup>(), popup => popup.Setup()));
        BindStories(limitedStories);
        // Close the menu at once: otherwise the player could come back to it and register another month of birth.
        Bind(_ageRegisterButton, () =>
        {
            HideImmediately();
            EventBus.Instance.Publish(new ShowAgeConfirmAction());
        });
        _ageRegisterButton.Node.Active = HeaderStore.NeedsAgeRegistration();
        if (friendRequestCount > 0)
        {
            _friendRequestCountNoti.Node.Active = true;
            _friendRequestCountText.Value = friendRequestCount >= CountLimit ? $"{friendRequestCount}+" : $"{friendRequestCount}";
        }
        Show();
    }

    void BindStories(IReadOnlyList<LimitedStoryDto> limitedStories)
    {
        var isReplayOpen = TimeUtility.NowSeconds >= CommonConstants.GetLong("open_replay_story");
        _storyButton.Node.Active = isReplayOpen;
        _limitedOpeningButton.Node.Active = isReplayOpen;
        _countryOpeningButton.Node.Active = !isReplayOpen;
        Bind(_storyButton, () => EventBus.Instance.Publish(new ShowStoryCountriesAction()));
        Bind(_limitedOpeningButton, () => EventBus.Instance.Publish(new ShowLimitedStoriesAction()));
        Bind(_countryOpeningButton, () => EventBus.Instance.Publish(new ShowOpeningStoriesAction()));

        foreach (var story in limitedStories)
            if (CreateButton(story.PlayStoryButtonName) is { } play) Bind(play, () => PlayLimitedStory(story.StoryName));
        if (CreateButton("TitleBtn") is { } title) Bind(title, () =>
        {
            _isBusy = true;
            SceneNavigator.ChangeScene(new TitleSceneContext());
        });
    }

    static void PlayLimitedStory(string name)
    {
        var music = AudioMixerOperator.Instance.FetchLastPlayAudioClipPath(SoundCatalogue.Group.Bgm.Root);
        EventBus.Instance.Publish(new PlayStoryWithBgmAction("Limited/" + name, music, StoryPosition.Middle));
    }

    CommonButton? CreateButton(string name) => ResourceLoader.LoadPopupTemplate(name)?.Create(_otherButtonArea.Node).Get<CommonButton>();

    void Bind(CommonButton button, Action tapped)
    {
        button.Setup(button == _purchaseButton ? "" : SoundCatalogue.Se.Collect);
        button.WhenTapped(tapped, canAnswer: () => !_isBusy);
    }

    /// <summary>Opens a popup. All buttons of the menu ignore taps until it is closed.</summary>
    void KeepBusy<T>(T popup, Action<T> setup) where T : BasePopup
    {
        _isBusy = true;
        popup.OnClose.Take(1).Subscribe(_ => _isBusy = false).AddTo(this);
        setup(popup);
    }
}
