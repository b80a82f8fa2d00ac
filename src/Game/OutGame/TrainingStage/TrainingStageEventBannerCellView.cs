/*
 * Shows one event as a banner in the first training list and enters that event when tapped. Setup
 * stores the event and draws it. A regular refresh then draws the same stored object again, and
 * the tap reads it too, so one field serves all three.
 */
using Ostra.OutGame.Event;

namespace Ostra.OutGame.TrainingStage;

/// <summary>A banner that leads from the training screen to an event.</summary>
public sealed class TrainingStageEventBannerCellView : Component
{
    CommonButton _button = null!;
    Image _banner = null!;
    Node _lockObject = null!, _remainText = null!;
    Text _lastDateNumberText = null!, _lastDateUnitText = null!, _eventStateText = null!;
    IEventDto? _home;

    protected override void OnCreate()
    {
        _button.OnClickDefendChattering.Where(_ => _home is not null).Subscribe(_ => EventHomes.Enter(_home!)).AddTo(this);
        this.RefreshRegularly(() =>
        {
            if (_home is not null) ShowState(_home);
        });
    }

    public void Setup(IEventDto home)
    {
        _home = home;
        _banner.Sprite = ResourceLoader.LoadEventBanner(home.Kind, home.EventId);
        ShowState(home);
    }

    void ShowState(IEventDto home)
    {
        // Zero seconds left still counts as open, but Open with -1 second reads as ended. The arms
        // below test this first, so a revival marathon that is over shows the ended text, not the
        // revival one.
        var isOpen = home is { State: EventPhase.Open, RemainingSeconds: >= 0 };
        _lockObject.Active = home.IsLocked;
        _remainText.Active = isOpen && home.Term.Unit != "";
        (_lastDateNumberText.Value, _lastDateUnitText.Value) = home.Term;
        _eventStateText.Value = LocalizedText.Get(home switch
        {
            _ when !isOpen => "training-stage-ended-event-banner",
            MarathonEventBannerDto { IsRevival: true } => "training-stage-revival-event-banner",
            _ => "training-stage-original-event-banner",
        });
    }
}
