using System.Globalization;
using Ostra.Data;
using Shared.UI;
using SharedOutGame.LoginBonus;

namespace Ostra.OutGame.LoginBonus;

/// <summary>What today brought. A tap anywhere goes on.</summary>
public sealed class OstraLoginBonusRewardPopup : BasePopup
{
    CommonButton _tapInput = null!;
    Image _thumb = null!;
    Text _title = null!, _amountView = null!, _explanationView = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _tapInput;

    public void Setup(ILoginBonusResourceProvider resources, LoginBonusDay today, string loginBonusName)
    {
        var (name, unit) = resources.GetRewardNameAndUnit(today.Reward);
        _title.Value = loginBonusName;
        _thumb.Sprite = resources.GetRewardSprite(today.Reward);
        _amountView.Value = string.Create(CultureInfo.InvariantCulture, $"x{today.Reward.Amount}");
        _explanationView.Value = string.Format(CultureInfo.InvariantCulture, LocalizedText.Get("ostra-login-bonus-reward-popup-explanation-view"), name, today.Reward.Amount, unit);
        Setup(useDefaultButtonSE: true);
    }
}
