using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>The stories of a country, with one area per page. The popup stays open while one is played.</summary>
public sealed class SelectStoryPopup : ClosePopup
{
    CommonButton _rightButton = null!, _leftButton = null!;
    Image _headerImage = null!;
    Text _arenaName = null!, _pageView = null!;
    Node _pagerObject = null!;
    SelectStoryController _controller = null!;
    IReadOnlyList<StorySection> _sections = [];
    int _page;

    protected override void OnCreate()
    {
        BindPager(_rightButton, 1);
        BindPager(_leftButton, -1);
    }

    /// <param name="areaId">The page to begin with.</param>
    public void Setup(int areaId, IReadOnlyList<StorySection> sections)
    {
        _sections = sections;
        _pagerObject.Active = sections.Count > 1;
        ShowPage(Math.Max(0, sections.ToList().FindIndex(section => section.AreaId == areaId)), isFirst: true);
        if (sections.ElementAtOrDefault(_page) is { } section)
            _headerImage.Sprite =
                ResourceLoader.LoadOutGameBanner($"SelectStory/MainStory/header_select_story_main_{(int)section.Country:D3}");
        _controller.OnSelectDefendChattering.Subscribe(cell =>
        {
            PlaySe(SoundCatalogue.Se.Select);
            EventBus.Instance.Publish(new PlayStoryAction(cell.Data.StoryPath, cell.Data.Layout));
        }).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    void BindPager(CommonButton button, int step)
    {
        button.Setup("", 500);
        button.WhenTapped(() => ShowPage((_page + step + _sections.Count) % _sections.Count, isFirst: false), canAnswer: () => _sections.Count > 0);
    }

    void ShowPage(int page, bool isFirst)
    {
        _page = page;
        if (_sections.ElementAtOrDefault(page) is not { } section) return;
        _controller.Open(section.Entries, isFirst);
        _arenaName.Value = section.Title;
        _pageView.Value = $"{page + 1}/{_sections.Count}";
    }
}

public sealed class SelectStoryController : SelectableScrollListView.AnimationController<StoryEntry, SelectStoryCellView>
{
    protected override float CellViewSize => 84;
}

/// <summary>One story. Those of a district show its boss.</summary>
public sealed class SelectStoryCellView : StoryRowCellView<StoryEntry, SelectStoryCellView>
{
    public override void SetData(StoryEntry? story)
    {
        base.SetData(story);
        if (story is not null)
            Show(story.Title, story.IsLocked, story.Timing is StoryTiming.OP or StoryTiming.ED ? 0 : story.BossCharacterId);
    }
}
