using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>The button for scratch cards: first for playing them, later for collecting the prizes.</summary>
public sealed class MapScratchButtonView : Component
{
    Noti _scratchBadge = null!;
    CommonButton _scratchButton = null!;
    Node _scratchBalloonParentObj = null!;
    Node? _scratchButtonParentObj;
    Text _scratchBalloonText = null!;
    ScratchState _state;

    public void Setup()
    {
        ScratchStore.Instance.TermInfo.Subscribe(Show).AddTo(this);
        SetActive(false);
        _scratchBalloonParentObj.Active = false;
        _scratchBadge.SetNoti(false);
        _scratchButton.WhenTapped(OnTap);
        EventBus.Instance.Publish(new RequestScratchTermInfoAction());
    }

    void Show(ScratchEventStatusDto status)
    {
        _state = status.State;
        if (_state == ScratchState.None) return;
        SetActive(true);
        _scratchBalloonText.Value = CommonTexts.GetText(_state switch
        {
            ScratchState.Open => "open_scratch_map_button_balloon_text",
            ScratchState.ReceiveTerm => "receive_term_scratch_map_button_balloon_text",
            _ => "maintenance_scratch_map_button_balloon_text",
        });
        _scratchBalloonParentObj.Active = _scratchBalloonText.Value.Length > 0;
        _scratchBadge.SetNoti(status.HasBadge);
    }

    void SetActive(bool isActive)
    {
        if (_scratchButtonParentObj is not null) _scratchButtonParentObj.Active = isActive;
        _scratchButton.Node.Active = isActive;
    }

    void OnTap()
    {
        if (_state is ScratchState.Open or ScratchState.ReceiveTerm)
            SceneNavigator.ChangeScene(new ScratchTopSceneContext());
        if (_state == ScratchState.Maintenance)
            Notices.Tell(PopupTexts.Confirm, LocalizedText.Get("scratch-failure-reason-popup-description-for-maintenance"));
    }
}
