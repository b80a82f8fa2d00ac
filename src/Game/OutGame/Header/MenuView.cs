using Ostra.Stores;
using Ostra.UI;

namespace Ostra.OutGame.Header;

/// <summary>The menu button of the header, with a mark while something behind it waits.</summary>
public sealed class MenuView : SimpleViewBase
{
    const int TapGuard = 1000;

    CommonButton _menuButton = null!;
    Box _noti = null!;

    public override void Setup()
    {
        TutorialStore.Instance.Initialize();
        _menuButton.Setup("", TapGuard);
        _menuButton.OnClickDefendChattering.Where(_ => TutorialStore.Instance.Step.CurrentValue == TutorialStep.Complete)
            .Subscribe(_ => EventBus.Instance.Publish(new RequestReplayStoriesAction())).AddTo(this);
        HeaderStore.Instance.ReplayStoriesPublished.Subscribe(replay =>
            AppServices.PopupProvider.Provide<MenuPopup>(PopupPaths.MenuPopup).Setup(0, replay.Stories)).AddTo(this);
        HeaderStore.Instance.AgeConfirmed.Subscribe(_ => RefreshBadge()).AddTo(this);
        RefreshBadge();
    }

    void RefreshBadge() => _noti.Node.Active = HeaderStore.NeedsAgeRegistration();
}
