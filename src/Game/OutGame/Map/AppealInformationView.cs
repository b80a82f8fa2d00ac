using Ostra.Stores;
using Shared.UI;
using SharedOutGame.LoginBonus;

namespace Ostra.OutGame.Map;

/// <summary>Gives a player who comes home what is due today. Nothing can be touched in between.</summary>
public sealed class AppealInformationView : SimpleViewBase
{
    public override void Setup() => MapStore.Instance.AppealTiming.Take(1).Subscribe(_ => Node.Run(ShowAsync)).AddTo(this);

    async Task ShowAsync()
    {
        var guard = AppServices.PopupProvider.Provide<CommonPopup>(PopupPaths.TransparentPopup);
        try
        {
            var now = TimeUtility.Now;
            if (LoginBonusFacade.GetDueBonuses(now).Count > 0) await LoginBonusFacade.ReceiveDueBonusesAsync(now, Node.Life);
            await EventBus.Instance.PublishAsync(new LotteryLoadAction(), Node.Life);
        }
        finally
        {
            // Also after a failure, of which the player has been told.
            if (guard.IsAlive()) guard.HideImmediately();
            if (Node.IsAlive()) EventBus.Instance.Publish(new AppealsDoneAction());
        }
    }
}
