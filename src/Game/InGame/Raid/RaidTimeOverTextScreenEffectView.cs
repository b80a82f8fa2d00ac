using Ostra.OutGame.Event;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>
/// The screen when the time of a raid is over, or no move is possible. The damage to the boss remains
/// and has brought points. With enough tickets, the player can go on at once.
/// </summary>
public sealed class RaidTimeOverTextScreenEffectView : RaidLostScreenEffectView
{
    CommonTextButton _battleButton = null!;
    CommonButton _detailButton = null!;
    Text _currentTicketCountText = null!, _afterTicketCountText = null!, _lackTicketCountText = null!;
    Text _damageText = null!, _totalGetEventPointText = null!, _beforePointText = null!, _afterPointText = null!;
    RaidEventResultDto _result = new();

    protected override string Sound => SoundCatalogue.Se.RaidTimeover;

    public void Setup(RaidEventResultDto result)
    {
        _result = result;
        SetupWayBack();
        RaidEntrance.Bind(_battleButton, result.RaidStageId);
        _detailButton.WhenTapped(() => RaidResultDetailPopup.ShowPoints(result));
        ChallengeTicketStore.Instance.TicketCount.Subscribe(ShowTickets).AddTo(this);
        _damageText.Value = $"{result.Damage:N0}";
        ShowPoints(result.PointsGained, result.PointsAfter);
    }

    void ShowTickets(int held)
    {
        var left = held - _result.PlayTicketCount;
        _afterTicketCountText.Node.Active = left >= 0;
        _lackTicketCountText.Node.Active = left < 0;
        _currentTicketCountText.Value = $"{held:N0}";
        _afterTicketCountText.Value = $"{left:N0}";
    }

    void ShowPoints(int gained, long after)
    {
        _totalGetEventPointText.Value = $"+{gained:N0}";
        _beforePointText.Value = $"{_result.PointsBefore:N0}";
        _afterPointText.Value = $"{after:N0}";
    }

    protected override Task BeforeLeavingAsync() => RaidVideoAd.OfferAsync(_result, ShowPoints, Node.Life);
}
