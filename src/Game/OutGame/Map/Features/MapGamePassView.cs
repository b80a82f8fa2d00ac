using Ostra.Stores;
using Ostra.UI;

namespace Ostra.OutGame.Map;

/// <summary>Leads to all passes.</summary>
public sealed class MapGamePassView : Component
{
    Noti _exclamationNoti = null!;
    CommonButton _gamePassButton = null!;

    public Observable<Unit> OnTapButton => _gamePassButton.OnClickDefendChattering;

    public void Setup() => _exclamationNoti.SetNoti(GamePassStore.Instance.HasBadge);
}
