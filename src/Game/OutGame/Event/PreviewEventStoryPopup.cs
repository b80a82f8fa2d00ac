using Ostra.OutGame.Map;

namespace Ostra.OutGame.Event;

/// <summary>Replays an event's stories and its title call. The popup stays open meanwhile.</summary>
public sealed class PreviewEventStoryPopup : ClosePopup
{
    Image _banner = null!;
    PreviewEventStoryListController _controller = null!;
    EventLogoAnimation _eventLogoAnimation = null!;
    Node[] _hideWhileShowingTitleCallObjects = [];
    bool _isTelling;

    public void Setup(EventStoryPreviewListDto stories)
    {
        _banner.Sprite = ResourceLoader.LoadEventBanner(stories.Kind, stories.EventId);
        _controller.Open(stories.Episodes);
        _controller.OnSelectDefendChattering.Where(row => row.Data.IsUnlocked && !_isTelling).Subscribe(row =>
        {
            PlaySe(Shared.Audio.SoundCatalogue.Se.Select);
            Node.Run(() => PlayAsync(stories, row.Data));
        }).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    async Task PlayAsync(EventStoryPreviewListDto stories, EventStoryPreviewDto story)
    {
        _isTelling = true;
        try
        {
            if (story.PreviewType == EventStories.TitleCall) await CallTitleAsync(stories);
            else await StoryPlayer.PlayOverSceneAsync(story.StoryJsonPath, StoryPosition.Middle, Node.Life);
        }
        finally
        {
            _isTelling = false;
        }
    }

    async Task CallTitleAsync(EventStoryPreviewListDto stories)
    {
        foreach (var part in _hideWhileShowingTitleCallObjects) part.Active = false;
        try
        {
            await _eventLogoAnimation.PlayAsync(stories.Kind, stories.EventId, Node.Life);
        }
        finally
        {
            if (this.IsAlive())
                foreach (var part in _hideWhileShowingTitleCallObjects) part.Active = true;
        }
    }
}

public sealed class PreviewEventStoryListController
    : SelectableScrollListView.AnimationController<EventStoryPreviewDto, PreviewEventStoryListCellView>
{
    protected override float CellViewSize => 84;
}

/// <summary>One story, marked with who tells it.</summary>
public sealed class PreviewEventStoryListCellView : StoryRowCellView<EventStoryPreviewDto, PreviewEventStoryListCellView>
{
    public override void SetData(EventStoryPreviewDto? story)
    {
        base.SetData(story);
        if (story is not null) Show(story.IsUnlocked ? story.UnlockedText : story.LockLabel, !story.IsUnlocked, story.CharacterUniqId);
    }
}
