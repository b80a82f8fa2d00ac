using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>The button of the pass that grows with the player's level. The code that sets it up handles its taps.</summary>
public sealed class MapUserLevelPassView : Component
{
    Node _bgNormal = null!, _bgPremium = null!;
    Noti _userLevelPassBadge = null!;
    CommonButton _userLevelPassButton = null!;

    public Observable<Unit> OnTapButton => _userLevelPassButton.OnClickDefendChattering;

    public void Setup(UserLevelPassHeader pass)
    {
        _bgNormal.Active = !pass.IsPremium;
        _bgPremium.Active = pass.IsPremium;
        _userLevelPassBadge.SetNoti(pass.ReceivableCount > 0);
    }
}
