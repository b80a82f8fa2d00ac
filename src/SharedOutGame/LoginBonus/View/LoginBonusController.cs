using Shared.UI;

namespace SharedOutGame.LoginBonus;

/// <summary>Lays the days out in rows.</summary>
public class LoginBonusController : SelectableScrollGridListView.Controller<LoginBonusDay, LoginBonusCellView, LoginBonusInnerCellView>
{
    float _cellViewSize = 128;
    int _daysPerRow = 4;
    ILoginBonusResourceProvider _resourceProvider = null!;

    protected override float CellViewSize => _cellViewSize;
    protected override int NumberOfCellsPerRow => _daysPerRow;

    public void Setup(IReadOnlyList<LoginBonusDay> days, ILoginBonusResourceProvider resourceProvider)
    {
        _data = [.. days];
        _resourceProvider = resourceProvider;
        base.Setup();
        // Scroll to today: only visible rows have cells.
        if (_data.FindIndex(day => day.IsGotNow) is > 0 and var today) _scroller.JumpTo(today / _daysPerRow);
    }

    /// <summary>The cell of the day that was received just now.</summary>
    public LoginBonusInnerCellView? FetchCurrentRewardCellView() => Fetch(day => day.IsGotNow);

    /// <summary>The cell of the day that the next login brings.</summary>
    public LoginBonusInnerCellView? FetchNextRewardCellView() => Fetch(day => day.IsNext);

    protected override Cell GetCellView(int dataIndex, int cellIndex)
    {
        var row = (LoginBonusCellView)_scroller.RentCell(_cellViewPrefab);
        row.SetData(_data, _resourceProvider, dataIndex * _daysPerRow);
        if (!_cells.Contains(row))
        {
            _cells.Add(row);
            BindEvent(row);
        }
        return row;
    }

    LoginBonusInnerCellView? Fetch(Func<LoginBonusDay, bool> isWanted)
    {
        var cells = _cells.Where(row => row.Node.IsActive).SelectMany(row => row.InnerCellViews);
        return cells.FirstOrDefault(cell => cell.RewardData is { } day && isWanted(day));
    }
}
