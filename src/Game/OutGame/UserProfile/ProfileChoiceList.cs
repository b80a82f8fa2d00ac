namespace Ostra.OutGame.UserProfile.View;

/// <summary>An icon or a title that can be chosen for the profile.</summary>
public interface IProfileChoiceThumb
{
    void Setup(ProfileIconDto choice);

    /// <summary>Marks the choice that the profile currently has.</summary>
    void SetCheck(bool isCurrent);

    /// <summary>Frames the choice that the player has tapped.</summary>
    void SetFrame(bool isChosen);
}

public sealed class UserProfileIconThumbCellView : Component, IProfileChoiceThumb
{
    const float CurrentAlpha = .5f;

    Thumb _thumbView = null!;
    Image _check = null!, _frame = null!;

    public void Setup(ProfileIconDto choice) =>
        _thumbView.SetupProfileCharacter(choice.CharacterUniqId, choice.AnotherCostumeSkinId,
            ThumbFrames.Of(ItemType.Character, choice.Rarity));

    public void SetCheck(bool isCurrent)
    {
        _check.Node.Active = isCurrent;
        _thumbView.UpdateAlpha(isCurrent ? CurrentAlpha : 1);
    }

    public void SetFrame(bool isChosen) => _frame.Node.Active = isChosen;
}

public sealed class UserProfileTitleThumbCellView : Component, IProfileChoiceThumb
{
    const float CurrentAlpha = .5f;

    Image _thumbView = null!, _check = null!, _frame = null!;

    public void Setup(ProfileIconDto choice) => PaintedName.ShowEmblem(_thumbView, choice.CharacterUniqId);

    public void SetCheck(bool isCurrent)
    {
        _check.Node.Active = isCurrent;
        _thumbView.Color = _thumbView.Color.WithAlpha(isCurrent ? CurrentAlpha : 1);
    }

    public void SetFrame(bool isChosen) => _frame.Node.Active = isChosen;
}

/// <summary>A cell of the grid. The template has the thumbnail for icons or for titles.</summary>
public sealed class ProfileChoiceCellView : SelectableScrollGridListView.AnimationRowCellView<ProfileIconDto, ProfileChoiceCellView>
{
    IProfileChoiceThumb? _thumb;

    IProfileChoiceThumb Thumb =>
        _thumb ??= Node.Below<IProfileChoiceThumb>(inactive: true) ?? throw new InvalidOperationException($"{Node.Name} has no thumbnail");

    public override void SetData(ProfileIconDto? choice)
    {
        base.SetData(choice);
        if (choice is not null) Thumb.Setup(choice);
    }

    public void Mark(ProfileIconDto? current, ProfileIconDto? chosen)
    {
        if (_data is null) return;
        Thumb.SetCheck(_data == current);
        Thumb.SetFrame(_data == chosen);
    }
}

public sealed class ProfileChoiceRowView : SelectableScrollGridListView.AnimationCellView<ProfileIconDto, ProfileChoiceCellView>;

/// <summary>A grid of icons or titles, with a mark on the current one and a frame around the one that was tapped.</summary>
public abstract class ProfileChoiceController
    : SelectableScrollGridListView.AnimationController<ProfileIconDto, ProfileChoiceRowView, ProfileChoiceCellView>
{
    float _cellSize = 118;

    protected override float CellViewSize => _cellSize;
    public ProfileIconDto? Current { get; private set; }

    /// <summary>The choice that was tapped; until then the current one.</summary>
    public ProfileIconDto? Chosen { get; private set; }

    public void SetUp(IEnumerable<ProfileIconDto> choices, ProfileIconDto? current)
    {
        Current = Chosen = current;
        Setup(choices);
        ScrollToChosen();
        OnSelect.Subscribe(cell =>
        {
            Chosen = cell.Data;
            foreach (var shown in GetCells()) shown.Mark(Current, Chosen);
        }).AddTo(this);
    }

    public void ReloadData(IEnumerable<ProfileIconDto> choices)
    {
        _data = [.. choices];
        _scroller.Reload();
        ScrollToChosen();
    }

    void ScrollToChosen()
    {
        var row = Chosen is null ? 0 : _data.IndexOf(Chosen) / NumberOfCellsPerRow;
        if (row > 0) _scroller.JumpTo(row);
    }

    protected override Cell GetCellView(int dataIndex, int cellIndex)
    {
        var row = (ProfileChoiceRowView)base.GetCellView(dataIndex, cellIndex);
        foreach (var cell in row.GetCells()) cell.Mark(Current, Chosen);
        return row;
    }
}

public sealed class UserProfileIconListController : ProfileChoiceController
{
    protected override int NumberOfCellsPerRow => 5;
}

public sealed class UserProfileTitleListController : ProfileChoiceController
{
    protected override int NumberOfCellsPerRow => 2;
}
