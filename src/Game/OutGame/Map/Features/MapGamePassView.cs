using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>The button that leads to the passes for the player's level, for training and for clearing stages.</summary>
public sealed class MapGamePassView : Component
{
    Noti _exclamationNoti = null!;
    CommonButton _gamePassButton = null!;

    public Observable<Unit> OnTapButton => _gamePassButton.OnClickDefendChattering;

    public void Setup()
    {
        Node.Active = GamePassMasterAPI.GetOpenGamePasses().Count > 0;
        _exclamationNoti.SetNoti(GamePassStore.Instance.HasBadge);
    }
}
