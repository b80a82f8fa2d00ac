using Shared.Audio;

namespace Ostra.OutGame.TeamRank;

/// <summary>Shows the team's rank and the progress to the next one, or a rank-up with its rewards.</summary>
public sealed class TeamRankPopup : ClosePopup
{
    const string ShowKey = "Show", LoopKey = "Loop", WaitKey = "Wait", Rise01Key = "Show_01", Rise02Key = "Show_02", Rise03Key = "Show_03",
        Rise04Key = "Show_04";
    [States(WaitKey, Rise01Key, Rise02Key, Rise03Key, Rise04Key)]
    ClipPlayer _rankAnime = null!;
    [States(Rise01Key, Rise02Key)]
    ClipPlayer _gaugeAnime = null!;
    [States(ShowKey)]
    ClipPlayer _nextRankAnime = null!;
    [States(ShowKey, LoopKey)]
    ClipPlayer _balloonAnime = null!;
    TeamRankAnimationEvent _rankAnimeEvent = null!;
    TeamRankNextAnimationEvent _nextAnimeEvent = null!;
    Image _deckRankImage = null!, _nextDeckRankImage = null!, _gauge = null!;
    Text _deckRankPower = null!, _needDeckPower = null!;
    RewardItemThumbView _nextRewardThumbnail = null!;
    Node _nextBalloon = null!, _maxRankText = null!;
    CommonButton _deckButton = null!, _rewardListButton = null!;
    float _gaugeSpeedSec = 1;

    public IButtonInput DeckButtonInput => _deckButton;
    public IButtonInput RewardListButtonInput => _rewardListButton;

    /// <summary>Shows a rank-up. Does nothing if the rank is the same.</summary>
    public static void ShowRankUp(DeckRankChangeDto change)
    {
        if (!change.IsRankUp) return;
        var popup = AppServices.PopupProvider.Provide<TeamRankPopup>();
        popup.SetupRankUp(change);
        popup.DeckButtonInput.WhenTapped(() => popup.Hide());
    }

    public void SetupCurrentRank(DeckRankDto rank)
    {
        BindButtons();
        var part = Describe(rank);
        _gaugeAnime.Play(Rise01Key);
        FillGauge(part).OnEnd(ShowBalloon);
    }

    public void SetupRankUp(DeckRankChangeDto rise)
    {
        BindButtons();
        Describe(rise.Before!);
        Node.Run(() => PlayRankUpAsync(rise.After!, rise.Rewards));
    }

    void BindButtons()
    {
        _deckButton.Setup(SoundCatalogue.Se.Pop);
        _rewardListButton.Setup(SoundCatalogue.Se.Pop);
        _closeButton.Setup(SoundCatalogue.Se.Close);
        _rewardListButton.WhenTapped(() => AppServices.PopupProvider.Provide<TeamRankRewardListPopup>().Setup());
        Setup(useDefaultButtonSE: true);
    }

    /// <returns>The progress to the next rank, up to 1.</returns>
    float Describe(DeckRankDto rank)
    {
        _deckRankImage.Sprite = ResourceLoader.LoadTeamRankThumbnail(rank.DeckRankType);
        _deckRankPower.Value = $"{rank.MaxValue:N0}";
        // The team can already be strong enough for this rank. The rank itself only rises on the map, or when decks are saved.
        var next = TeamRankRewardListPopup.Ranks.FirstOrDefault(row => row.DeckRankType > (int)rank.DeckRankType);
        _nextBalloon.Active = next is not null;
        _maxRankText.Active = next is null;
        _nextDeckRankImage.Sprite = ResourceLoader.LoadTeamRankThumbnail(next is null
            ? rank.DeckRankType : (DeckRankType)next.DeckRankType);
        if (next is null) return 1;
        _needDeckPower.Value = $"{Math.Max(0, next.DeckRankPower - rank.MaxValue):N0}";
        _nextRewardThumbnail.Setup(DeckRankMasterAPI.GetReward(next), next.RewardAmount);
        return Math.Min(1, (float)(rank.MaxValue - rank.DeckRankPower) / (next.DeckRankPower - rank.DeckRankPower));
    }

    Tween FillGauge(float part)
    {
        _gauge.Fill = 0;
        return _gauge.FillTo(part, _gaugeSpeedSec).Of(Node);
    }

    void ShowBalloon() => _balloonAnime.Play(ShowKey, () => _balloonAnime.Play(LoopKey));

    async Task PlayRankUpAsync(DeckRankDto after, IReadOnlyList<(ThumbnailDto Thumbnail, int Amount)> rewards)
    {
        SetButtons(false);
        _rankAnimeEvent.Setup(after.DeckRankType, after.DeckRankPower);
        _nextAnimeEvent.Setup(after.DeckRankType);
        // The gauge is filled from the start once the popup has opened.
        _gauge.Fill = 0;
        await OnShowAnimeEnd.FirstAsync(Node.Life);
        FillGauge(1);
        await _rankAnime.PlayAsTask(WaitKey, Node.Life);
        AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Se.Pool1, SoundCatalogue.Se.TeamRankup, false);
        _gaugeAnime.Play(Rise02Key);
        _nextRankAnime.Play(ShowKey);
        await _rankAnime.PlayAsTask(RankUpAnimation(after.DeckRankType), Node.Life);
        var part = Describe(after);
        // A new team often rises by many ranks at once, and most of them give the same.
        foreach (var group in rewards.GroupBy(reward => (reward.Thumbnail.ItemType, reward.Thumbnail.ItemId)))
        {
            var popup = AppServices.PopupProvider.Provide<CommonRewardPopup>();
            var closed = popup.OnClose.FirstAsync(Node.Life);
            popup.Setup(group.First().Thumbnail, group.Sum(reward => reward.Amount));
            await closed;
        }
        FillGauge(part).OnEnd(() =>
        {
            ShowBalloon();
            SetButtons(true);
        });
    }

    /// <summary>Returns the animation of the rank-up: the higher the rank, the grander.</summary>
    static string RankUpAnimation(DeckRankType rank) =>
        (int)rank switch { <= 10 => Rise01Key, <= 12 => Rise02Key, <= 14 => Rise03Key, _ => Rise04Key };

    void SetButtons(bool enabled)
    {
        foreach (var button in (ReadOnlySpan<CommonButton>)[_deckButton, _rewardListButton, _closeButton]) button.SetEnabled(enabled);
    }
}
