namespace Ostra.OutGame.Mission.View;

/// <summary>A campaign, which opens to its missions.</summary>
public sealed class MissionLimitedListCellView
    : SelectableScrollListView.AnimationCellView<LimitedMissionGroupDto, MissionLimitedListCellView>
{
    Text _titleText = null!, _progressText = null!, _termText = null!;
    Image _progressBar = null!;
    Node _newIcon = null!, _termObject = null!;
    Noti _notification = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.RefreshRegularly(() =>
        {
            if (_data is not null) ShowTerm(_data);
        });
    }

    public override void SetData(LimitedMissionGroupDto? group)
    {
        base.SetData(group);
        if (group is null) return;
        _titleText.Value = TextFormat.ToNonBreakingSpaces(group.Title);
        _progressBar.Fill = group.MaxCount < 1 ? 0 : (float)group.CurrentCount / group.MaxCount;
        _progressText.Value = $"{group.CurrentCount}/{group.MaxCount}";
        _newIcon.Active = group.IsNew;
        _notification.SetNoti(group.IsNew ? 0 : group.BadgeCount);
        ShowTerm(group);
    }

    void ShowTerm(LimitedMissionGroupDto group)
    {
        _termObject.Active = group.RemainingSeconds > 0 && !TimeUtility.IsFarOff(group.RemainingSeconds);
        _termText.Value = LocalizedText.Format("mission-limited-list-cell-view-term",
            TimeUtility.RemainingTimeText(group.RemainingSeconds));
    }

    /// <summary>Does nothing, so that a campaign can be opened while the others are still appearing.</summary>
    public override void SetEnabled(bool enabled) { }
}

public sealed class MissionLimitedListController
    : SelectableScrollListView.AnimationController<LimitedMissionGroupDto, MissionLimitedListCellView>
{
    float _cellSize = 122;

    protected override float CellViewSize => _cellSize;
}
