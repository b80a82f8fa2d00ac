using Ostra.OutGame.Map;
using Ostra.UI;

namespace Ostra.OutGame.Event;

/// <summary>An event's stories once more, and its title call. It stays open while one is told.</summary>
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
            Node.Run(() => TellAsync(stories, row.Data));
        }).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    async Task TellAsync(EventStoryPreviewListDto stories, EventStoryPreviewDto story)
    {
        _isTelling = true;
        try
        {
            if (story.PreviewType == EventStories.TitleCall) await CallTitleAsync(stories);
            else await StoryTelling.TellInBetweenAsync(story.StoryJsonPath, StoryPosition.Middle, Node.Life);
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

public sealed class PreviewEventStoryListController : SelectableScrollListView.AnimationController<EventStoryPreviewDto, PreviewEventStoryListCellView>
{
    protected override float CellViewSize => 84;
}

/// <summary>One story, marked with who tells it.</summary>
public sealed class PreviewEventStoryListCellView : SelectableScrollListView.AnimationCellView<EventStoryPreviewDto, PreviewEventStoryListCellView>
{
    Image _cellBg = null!, _characterThumb = null!;
    Node _characterThumbObj = null!, _lockObj = null!;
    Text _unLockText = null!, _lockText = null!;

    public override void SetData(EventStoryPreviewDto? story)
    {
        base.SetData(story);
        if (story is null) return;
        var isOpen = story.IsUnlocked;
        (_characterThumbObj.Active, _unLockText.Node.Active, _lockObj.Active, _lockText.Node.Active) = (isOpen, isOpen, !isOpen, !isOpen);
        if (isOpen && ResourceLoader.LoadCharacterThumbSprite(story.CharacterUniqId, "default") is { } face) _characterThumb.Sprite = face;
        (_unLockText.Value, _lockText.Value) = (story.UnlockedText, story.LockLabel);
        _cellBg.Color = _cellBg.Color.WithAlpha(isOpen ? 1 : .5f);
        _input.Interactable = isOpen;
    }

    public override void SetEnabled(bool enabled) => base.SetEnabled(enabled && _data is { IsUnlocked: true });
}
