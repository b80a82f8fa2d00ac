using Ostra.OutGame.Event;
using Ostra.UI;

namespace Ostra.OutGame.TrainingStage;

/// <summary>The way from the training grounds to an event.</summary>
public sealed class TrainingStageEventBannerCellView : Component
{
    CommonButton _button = null!;
    Image _banner = null!;
    Node _lockObject = null!, _remainText = null!, _eventStateBalloon = null!;
    Text _lastDateNumberText = null!, _lastDateUnitText = null!, _eventStateText = null!;
    IEventDto? _home;

    protected override void OnCreate() => _button.OnClickDefendChattering.Where(_ => _home is not null).Subscribe(_ => EventHomes.Enter(_home!)).AddTo(this);

    public void Setup(IEventDto home)
    {
        _home = home;
        PaintedName.ShowEvent(_banner, home.Kind, home.EventId);
        (_lockObject.Active, _remainText.Active, _eventStateBalloon.Active) = (home.IsLocked, home.State == EventPhase.Open && home.Term.Unit != "", home.State == EventPhase.Open);
        (_lastDateNumberText.Value, _lastDateUnitText.Value) = home.Term;
        _eventStateText.Value = LocalizedText.Get(home is MarathonEventBannerDto { IsRevival: true } ? "training-stage-revival-event-banner" : "training-stage-original-event-banner");
    }
}
