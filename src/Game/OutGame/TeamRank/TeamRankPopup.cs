using Ostra.Stores;
using Ostra.UI;
using Shared.Audio;

namespace Ostra.OutGame.TeamRank;

/// <summary>The team's rank and the way to the next one; or its rise, with what the player gets for it.</summary>
public sealed class TeamRankPopup : BasePopup
{
    const string LeaveKey = "Leave", ArriveKey = "Arrive";

    [States(LeaveKey, ArriveKey)]
    ClipPlayer _rankAnime = null!;
    Image _deckRankImage = null!, _nextDeckRankImage = null!, _gauge = null!;
    Text _deckRankPower = null!, _needDeckPower = null!;
    RewardItemThumbView _nextRewardThumbnail = null!;
    Node _nextBalloon = null!, _maxRankText = null!;
    CommonButton _deckButton = null!, _rewardListButton = null!, _closeButton = null!;
    float _gaugeSpeedSec = 1;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;
    public IButtonInput DeckButtonInput => _deckButton;

    /// <summary>Nothing when the rank is the same.</summary>
    public static void ShowRise(DeckRankChangeDto change)
    {
        if (change is not { IsRankUp: true, Before: { } before, After: { } after }) return;
        var popup = AppServices.PopupProvider.Provide<TeamRankPopup>(PopupPaths.TeamRankPopup);
        popup.SetupRankUp(before, after, change.Rewards);
        popup.DeckButtonInput.OnClickDefendChattering.Subscribe(_ => popup.Hide()).AddTo(popup);
    }

    public void SetupCurrentRank(DeckRankDto rank)
    {
        BindButtons();
        FillGauge(Describe(rank));
    }

    public void SetupRankUp(DeckRankDto before, DeckRankDto after, IReadOnlyList<(ThumbnailDto Thumbnail, int Amount)> rewards)
    {
        BindButtons();
        Describe(before);
        Node.Run(() => RiseAsync(after, rewards));
    }

    void BindButtons()
    {
        _deckButton.Setup(SoundCatalogue.Se.Pop, 1000);
        _rewardListButton.Setup(SoundCatalogue.Se.Pop, 1000);
        _closeButton.Setup(SoundCatalogue.Se.Close, 1000);
        _rewardListButton.OnClickDefendChattering.Subscribe(_ => AppServices.PopupProvider.Provide<TeamRankRewardListPopup>(PopupPaths.TeamRankRewardListPopup).Setup()).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    /// <returns>How much of the way to the next rank is done.</returns>
    float Describe(DeckRankDto rank)
    {
        _deckRankImage.Sprite = ResourceLoader.LoadTeamRankThumbnail(rank.DeckRankType);
        _deckRankPower.Value = $"{rank.MaxValue:N0}";
        var next = TeamRankRewardListPopup.Ranks.FirstOrDefault(row => row.DeckRankPower > rank.MaxValue);
        (_nextBalloon.Active, _maxRankText.Active) = (next is not null, next is null);
        _nextDeckRankImage.Sprite = ResourceLoader.LoadTeamRankThumbnail(next is null ? rank.DeckRankType : (DeckRankType)next.DeckRankType);
        if (next is null) return 1;
        _needDeckPower.Value = $"{next.DeckRankPower - rank.MaxValue:N0}";
        _nextRewardThumbnail.Setup(TeamRankRewardListPopup.RewardOf(next), next.RewardAmount);
        return (float)(rank.MaxValue - rank.DeckRankPower) / (next.DeckRankPower - rank.DeckRankPower);
    }

    Tween FillGauge(float part)
    {
        _gauge.Fill = 0;
        return _gauge.FillTo(part, _gaugeSpeedSec).Of(Node);
    }

    async Task RiseAsync(DeckRankDto after, IReadOnlyList<(ThumbnailDto Thumbnail, int Amount)> rewards)
    {
        SetButtons(false);
        FillGauge(1);
        await Wait.Seconds(_gaugeSpeedSec, Node.Life);
        await _rankAnime.PlayAsTask(LeaveKey, Node.Life);
        var part = Describe(after);
        PlaySe(SoundCatalogue.Se.TeamRankup);
        await _rankAnime.PlayAsTask(ArriveKey, Node.Life);
        foreach (var (thumbnail, amount) in rewards)
        {
            var popup = AppServices.PopupProvider.Provide<CommonRewardPopup>(PopupPaths.CommonRewardPopup);
            var closed = popup.OnClose.FirstAsync(Node.Life);
            popup.Setup(thumbnail, amount);
            await closed;
        }
        FillGauge(part);
        SetButtons(true);
    }

    void SetButtons(bool enabled)
    {
        foreach (var button in (ReadOnlySpan<CommonButton>)[_deckButton, _rewardListButton, _closeButton]) button.SetEnabled(enabled);
    }
}
