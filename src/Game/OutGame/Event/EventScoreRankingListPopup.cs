/*
 * Shows one ranking at a time, chosen by two tab strips: one picks the board, the other the range
 * of players. Setup wires the tabs and starts the first load; every later tab change goes through
 * Load, which updates the headings and starts LoadAsync. The rows then go to the list controller,
 * which hands them to the cells and can scroll to the player. A running request number ties the
 * loads together, so that a slow response can't overwrite a newer one.
 */
namespace Ostra.OutGame.Event;

/// <summary>The rankings of an event: best scores and totals, each for the first hundred, the player's neighbours or friends.</summary>
public class EventScoreRankingListPopup : ClosePopup
{
    Text _titleText = null!, _rankText = null!, _scoreTitleText = null!, _scoreText = null!;
    TabStrip _rankingToggleParent = null!, _rangeToggleParent = null!;
    Node[] _rangeTextObjects = [];
    Thumb _thumbnail = null!;
    EventScoreRankingListController _controller = null!;
    CommonButton _rewardListButton = null!;
    IReadOnlyList<RankingBoard> _boards = [];
    /// <summary>
    /// The number of the newest request. A load compares its own number with this after waiting, to
    /// learn whether another tab has been opened meanwhile.
    /// </summary>
    int _lastRequest;

    /// <summary>
    /// The board of the open tab. The index is capped because an event with one board hides the
    /// tabs: with tab 1 open and one board, Min(1, 0) gives board 0. The list must not be empty.
    /// </summary>
    RankingBoard Board => _boards[Math.Min(_rankingToggleParent.Current, _boards.Count - 1)];

    /// <param name="boards">One ranking of best scores and one of totals. If the event is split into parts, only the totals of one part.</param>
    public void Setup(IReadOnlyList<RankingBoard> boards)
    {
        _boards = boards;
        _rankingToggleParent.Node.Active = boards.Count > 1;
        _rankText.Value = "";
        _scoreText.Value = "";
        var (character, skin, rarity) = ThumbnailKey.Parse(StatusAPI.GetThumbnailKey());
        _thumbnail.SetupProfileCharacter(character, skin, ThumbFrames.Of(ItemType.Character, rarity));
        _rankingToggleParent.Opened.Merge(_rangeToggleParent.Opened).Subscribe(_ => Load()).AddTo(this);
        // The board is read at the tap, so the rewards belong to the tab that is open then, not to
        // the one open during Setup.
        _rewardListButton.WhenTapped(() => EventPopups.OpenRewards(Board));
        // Tapping another player's row opens their profile; the player's own row is filtered out.
        _controller.OnSelectDefendChattering.Where(row => !row.Data.IsMe).Subscribe(row => FriendIconThumbView.OpenProfile(row.Data.UserId))
            .AddTo(this);
        Setup(useDefaultButtonSE: true);
        Load();
    }

    void Load()
    {
        // Shows the text whose position equals the open range tab and hides the rest, so the texts
        // must be in the order of the tabs.
        foreach (var (i, text) in _rangeTextObjects.Index()) text.Active = i == _rangeToggleParent.Current;
        _scoreTitleText.Value = LocalizedText.Get(Board.Type == RankingType.HighScore
            ? "event-score-ranking-list-view-title-high-score" : "event-score-ranking-list-view-title-total-score");
        Node.Run(() => LoadAsync(++_lastRequest));
    }

    /// <summary>Loads a ranking. Responses may arrive in any order: only the one to the last request is shown.</summary>
    async Task LoadAsync(int number)
    {
        try
        {
            // The tab index is cast directly to the scope, so the range tabs must be in the order
            // of the RankingScope values.
            var (_, title, rows, mine) = await EventRankings.LoadAsync(Board, (RankingScope)_rangeToggleParent.Current, Node.Life);
            if (number != _lastRequest) return;
            // An empty title leaves the heading as it was.
            if (title != "") _titleText.Value = title;
            // A rank of 0 means there is none to show and becomes a dash. Others get group
            // separators, such as 1,234 in English.
            _rankText.Value = mine.Rank > 0 ? $"{mine.Rank:N0}" : "-";
            _scoreText.Value = $"{mine.Score:N0}";
            _controller.Setup(rows, startsAtMe: _rangeToggleParent.Current != (int)RankingScope.Top100);
            await _controller.Show(isSetEnabled: true);
        }
        catch (Exception failure) when (failure is IGameException known && number == _lastRequest)
        {
            // Remove what the previous tab has shown.
            _rankText.Value = "";
            _scoreText.Value = "";
            _controller.Setup([], startsAtMe: false);
            ErrorPopupUtility.ShowGameException(known);
        }
    }
}

public sealed class MarathonEventScoreRankingListPopup : EventScoreRankingListPopup;

public sealed class EventScoreRankingListController
    : SelectableScrollListView.AnimationController<EventRankingRowDto, EventScoreRankingListCellView>
{
    protected override float CellViewSize => 92;

    /// <summary>The number of rows in view above the player's own.</summary>
    const int RowsAbovePlayer = 2;

    public void Setup(IReadOnlyList<EventRankingRowDto> rows, bool startsAtMe)
    {
        // The rows must be in place before the list is set up, and the list set up before it can
        // jump to a row.
        _data = [.. rows];
        _delayAnimationSecond = .04f;
        Setup();
        if (!startsAtMe) return;
        var mine = _data.FindIndex(row => row.IsMe);
        // With the player at index 10, the list starts at index 8. At index 2 or less it stays at
        // the top, as it does when no row is the player's and FindIndex gives -1.
        if (mine > RowsAbovePlayer) _scroller.JumpTo(mine - RowsAbovePlayer);
    }
}

/// <summary>A player's row. The first three ranks have medals; the colour of the others depends on their rewards.</summary>
public sealed class EventScoreRankingListCellView
    : SelectableScrollListView.AnimationCellView<EventRankingRowDto, EventScoreRankingListCellView>
{
    const int MedalCount = 3;

    Text _rankText = null!, _nameText = null!, _levelText = null!, _labelText = null!, _scoreText = null!;
    Image _rankImage = null!, _bg = null!;
    Node _me = null!;
    Thumb _thumbnail = null!;
    Color[] _medalColors = [], _bgColors = [];

    public override void SetData(EventRankingRowDto? row)
    {
        base.SetData(row);
        if (row is null) return;
        var hasMedal = row.Rank <= MedalCount;
        _rankText.Node.Active = !hasMedal;
        _rankImage.Node.Active = hasMedal;
        _me.Active = row.IsMe;
        _rankText.Value = $"{row.Rank:N0}{LocalizedText.Get("label-event-score-ranking-list-cell-view-rank-unit-text")}";
        if (hasMedal) _rankImage.Sprite = ResourceLoader.LoadEventScoreRankingIcon(row.Rank);
        // Ranks start at 1 and colours at 0, so rank 3 takes medal colour 2. Below the medals, an
        // index past the end takes the last colour: with four colours, 6 becomes 3.
        _bg.Color = hasMedal ? _medalColors[row.Rank - 1] : _bgColors[Math.Min(row.BackgroundIndex, _bgColors.Length - 1)];
        _nameText.Value = row.UserName;
        _levelText.Value = TextFormat.Level(row.Level);
        _scoreText.Value = $"{row.Score:N0}";
        _labelText.Value = LocalizedText.Get(row.RankingType == RankingType.HighScore
            ? "event-score-ranking-list-cell-view-label-high-score" : "event-score-ranking-list-cell-view-label-total-score");
        var icon = ThumbnailKey.Parse(row.IconKey);
        _thumbnail.SetupProfileCharacter(icon.CharacterId, icon.SkinId, row.IconFrame);
    }
}
