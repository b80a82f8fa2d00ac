using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>Openings to see again. The popup stays open while one is played.</summary>
public sealed class OpeningSelectPopup : ClosePopup
{
    OpeningSelectController _controller = null!;
    Text _nonStoryText = null!;

    public void Setup(IReadOnlyList<StoryButtonEntry> openings)
    {
        _controller.Open(openings);
        _nonStoryText.Value = CommonTexts.GetText("non_limited_story_op_text");
        _nonStoryText.Node.Active = openings.Count == 0;
        _controller.OnSelectDefendChattering.Subscribe(cell =>
        {
            PlaySe(SoundCatalogue.Se.Select);
            EventBus.Instance.Publish(new PlayStoryWithBgmAction(cell.Data.StoryPath, cell.Data.BgmPath, cell.Data.Layout));
        }).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }
}

public sealed class OpeningSelectController : SelectableScrollListView.AnimationController<StoryButtonEntry, StoryOpeningSelectCellView>
{
    float _cellSize = 130;

    protected override float CellViewSize => _cellSize;
    protected override int FewestToScroll => 5;
}

public sealed class StoryOpeningSelectCellView : SelectableScrollListView.AnimationCellView<StoryButtonEntry, StoryOpeningSelectCellView>
{
    const float LockedAlpha = .5f;

    Text _storyName = null!;
    Node _lockObject = null!;

    public override void SetData(StoryButtonEntry? opening)
    {
        base.SetData(opening);
        if (opening is null) return;
        _storyName.Value = opening.Title;
        _lockObject.Active = opening.IsLocked;
        _input.Interactable = !opening.IsLocked;
    }

    public override void SetAlpha(float alpha) => base.SetAlpha(_data is { IsLocked: true } ? alpha * LockedAlpha : alpha);
    public override void SetEnabled(bool enabled) => base.SetEnabled(enabled && _data is { IsLocked: false });
}
