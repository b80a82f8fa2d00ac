/*
 * Binds a keepsake's details to SupportCardDetailStore and turns taps into actions on the
 * EventBus. The full picture is opened directly through SupportCardDetailUIControlView.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>The numbers of a keepsake, and the way to raise it.</summary>
public sealed class SupportCardDetailUIView : SimpleViewBase
{
    CommonButton _backButton = null!, _gotoGrowUpButton = null!, _showCardVisualButton = null!;
    SupportCardStatusView _supportCardStatusView = null!;
    SupportCardDetailUIControlView _uiControlView = null!;

    public override void Setup()
    {
        var store = SupportCardDetailStore.Instance;
        _backButton.Setup(SoundCatalogue.Se.Close);
        _backButton.OnClickOnce.Subscribe(_ => EventBus.Instance.Publish(new CloseSupportCardDetailAction())).AddTo(this);
        _gotoGrowUpButton.OnClickOnce.Subscribe(_ => EventBus.Instance.Publish(new OpenSupportCardLevelUpgradeAction())).AddTo(this);
        _showCardVisualButton.WhenTapped(() => _uiControlView.ShowCardVisualUI());
        store.CardDetail.Subscribe(_supportCardStatusView.Setup).AddTo(this);
        // Both conditions are needed: the page was opened from the courier top screen, and
        // SupportCardAPI finds the card. The card id is read when the scene arrives, not when
        // subscribing.
        store.PreviousScene.Subscribe(scene => _gotoGrowUpButton.Node.Active = scene == SceneNames.OutGameCharacterTop
            && SupportCardAPI.Get(store.CardId) is not null).AddTo(this);
        _uiControlView.Setup();
    }
}
