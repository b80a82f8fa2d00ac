using Ostra.OutGame.Map;
using Ostra.Stores;

namespace Ostra.OutGame.Header;

/// <summary>
/// The header's menu button, with a badge for friend requests and for a missing age registration. It also plays the stories that are chosen in the menu.
/// </summary>
public sealed class MenuView : SimpleViewBase
{
    const int FirstAreaId = 1;

    CommonButton _menuButton = null!;
    Box _noti = null!;
    int _friendRequestCount;

    public override void Setup()
    {
        _menuButton.WhenTapped(() => EventBus.Instance.Publish(new RequestReplayStoriesAction()),
            canAnswer: () => TutorialStore.Instance.Step.CurrentValue == TutorialStep.Complete);
        HeaderStore.Instance.ReplayStoriesPublished.Subscribe(replay => Open<MenuPopup>().Setup(_friendRequestCount, replay.Stories))
            .AddTo(this);
        HeaderStore.Instance.AgeConfirmed.Subscribe(_ => RefreshBadge()).AddTo(this);
        BindStories();
        FriendStore.Instance.FriendRequestCount.Subscribe(count =>
        {
            _friendRequestCount = count;
            RefreshBadge();
        }).AddTo(this);
    }

    void BindStories()
    {
        var stories = MapStoryStore.Instance;
        stories.CountryListReady.Subscribe(countries => Open<SelectStoryCountryPopup>().Setup(countries)).AddTo(this);
        stories.SectionsReady.Subscribe(sections => Open<SelectStoryPopup>().Setup(FirstAreaId, sections)).AddTo(this);
        stories.ButtonsReady.Subscribe(openings => Open<OpeningSelectPopup>().Setup(openings)).AddTo(this);
        stories.PlayRequested.Subscribe(story => Tell(story.StoryPath, story.Layout, null)).AddTo(this);
        stories.PlayWithBgmRequested.Subscribe(story => Tell(story.StoryPath, story.Layout, story.BgmPath)).AddTo(this);
    }

    void Tell(string path, StoryPosition layout, string? music) =>
        Node.Run(() => StoryPlayer.PlayOverSceneAsync(path, layout, Node.Life, music));

    void RefreshBadge() => _noti.Node.Active = _friendRequestCount > 0 || HeaderStore.NeedsAgeRegistration();

    static T Open<T>() where T : BasePopup => AppServices.PopupProvider.Provide<T>();
}
