using SharedOutGame.LoginBonus;

namespace Ostra.OutGame.LoginBonus;

/// <summary>Shows today's gift on a parcel tag.</summary>
public sealed class OstraLoginBonusRewardPopup : LoginBonusRewardPopup
{
    Text _title = null!;
    DualBlurScreenCapture _calendar = null!;

    protected override string Explanation => LocalizedText.Get("ostra-login-bonus-reward-popup-explanation-view");

    public override void Setup(ILoginBonusEventHandler eventHandler, ILoginBonusResourceProvider resourceProvider,
        LoginBonusInfo loginBonus)
    {
        base.Setup(eventHandler, resourceProvider, loginBonus);
        _title.Value = loginBonus.LoginBonusName;
    }

    public override async Task Show(CancellationToken cancellationToken)
    {
        // Hide the popup while the screen is captured for its background.
        var look = Node.Add<CanvasGroup>();
        look.Alpha = 0;
        await _calendar.Show();
        look.Alpha = 1;
        await base.Show(cancellationToken);
    }
}
