namespace Ostra.OutGame.TeamRank;

/// <summary>What each rank gives. What the player has already got is stamped.</summary>
public sealed class TeamRankRewardListPopup : ClosePopup
{
    TeamRankRewardListController _listContent = null!;

    /// <summary>All ranks except for the lowest, which has no reward, in rising order.</summary>
    public static IEnumerable<DeckRankEntity> Ranks =>
        DeckRankMasterAPI.GetDeckRankEntities().Where(row => (DeckRankType)row.DeckRankType != DeckRankType.G).OrderBy(row => row.DeckRankPower);

    public void Setup()
    {
        _listContent.Open(Ranks);
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>The list of ranks. As there are more than a hundred, it opens at the last one reached.</summary>
public sealed class TeamRankRewardListController : ScrollableListView.AnimationController<DeckRankEntity, TeamRankRewardListCellView>
{
    public override void Setup()
    {
        base.Setup();
        _scroller.JumpTo(_data.FindLastIndex(rank => DeckRankAPI.IsReceived(rank.DeckRankId)));
    }
}

/// <summary>A row of the list: a rank and its reward.</summary>
public sealed class TeamRankRewardListCellView : ScrollableListView.AnimationCellView<DeckRankEntity>
{
    RewardItemThumbView _thumbView = null!;
    Image _rank = null!;
    Text _deckRankPower = null!, _name = null!;
    Node _stamp = null!;

    public override void SetData(DeckRankEntity? rank)
    {
        base.SetData(rank);
        if (rank is null) return;
        _thumbView.Setup(DeckRankMasterAPI.GetReward(rank), rank.RewardAmount);
        _rank.Sprite = ResourceLoader.LoadTeamRankThumbnail((DeckRankType)rank.DeckRankType);
        _deckRankPower.Value = $"{rank.DeckRankPower:N0}";
        _name.Value = RewardLookup.GetName((ItemType)rank.RewardItemType, NumberText.OrZero(rank.OptionId));
        _stamp.Active = DeckRankAPI.IsReceived(rank.DeckRankId);
    }

    public override void SetAlpha(float alpha) => base.SetAlpha(_stamp.Active ? alpha * .5f : alpha);
}
