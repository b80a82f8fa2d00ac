using Ostra.Stores;

namespace Ostra.OutGame.UI.Popup;

/// <summary>The texts of a topic, under its name.</summary>
public sealed class HelpListDetailController : ScrollableListView.AnimationController<HelpItemDto, HelpListDetailCellView>
{
    float _helpDetailListCellSize = 78;

    protected override float CellViewSize => _helpDetailListCellSize;
}

public sealed class HelpListDetailCellView : ScrollableListView.AnimationCellView<HelpItemDto>
{
    Node _titleGroup = null!, _subTitleGroup = null!;
    Text _titleText = null!, _subTitleText = null!;
    CommonButton _button = null!;
    HelpItemDto? _entry;

    protected override void OnCreate()
    {
        _button.WhenTapped(() => EventBus.Instance.Publish(new SelectHelpEntryAction(_entry!)));
    }

    public override void SetData(HelpItemDto? entry)
    {
        _entry = entry;
        base.SetData(entry);
        if (entry is null) return;
        // The row with the topic's name has no text behind it.
        var isTitle = entry.Kind == HelpTextKind.Title;
        _titleGroup.Active = isTitle;
        _subTitleGroup.Active = !isTitle;
        _button.SetEnabled(!isTitle);
        _titleText.Value = entry.Title;
        _subTitleText.Value = entry.SubTitle;
    }
}

/// <summary>Shows a help text in full, with its picture.</summary>
public sealed class HelpListDescriptionController : Component
{
    ScrollArea _scroller = null!;
    HelpContentCellView _content = null!;

    public void Setup(HelpItemDto entry)
    {
        _content.SetData(entry);
        _scroller.Offset = default;
    }
}

public sealed class HelpContentCellView : Component
{
    Text _titleText = null!, _subTitleText = null!, _descriptionText = null!;
    Image _image = null!;

    public void SetData(HelpItemDto entry)
    {
        _titleText.Value = entry.Title;
        _subTitleText.Value = entry.SubTitle;
        _descriptionText.Value = entry.Description;
        _subTitleText.Node.Active = entry.SubTitle.Length > 0;
        var picture = entry.ImagePath is "" or AppConstants.UnsetText ? null : ResourceLoader.LoadSpriteByPath(entry.ImagePath);
        _image.Node.Active = picture is not null;
        if (picture is null) return;
        _image.Sprite = picture;
        _image.Box.Height = _image.Box.Size.X * picture.BodySize.Y / picture.BodySize.X;
    }
}
