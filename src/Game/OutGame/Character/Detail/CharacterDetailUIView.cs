using Ostra.Stores;
using Ostra.UI;

namespace Ostra.OutGame.Character;

/// <summary>The numbers of a courier, and the ways to raise them.</summary>
public sealed class CharacterDetailUIView : SimpleViewBase
{
    static readonly string[] GrowingPlaces = [SceneNames.OutGameCharacterTop, SceneNames.OutGameDeck, SceneNames.OutGameGamePass];

    CommonButton _gotoGrowUpButton = null!, _showCharaVisualButton = null!;
    CharacterStatusView _characterStatusView = null!;
    CharacterDetailUIControlView _uiControlView = null!;

    public override void Setup()
    {
        var store = CharacterDetailStore.Instance;
        _gotoGrowUpButton.OnClickOnce.Subscribe(_ => EventBus.Instance.Publish(new GoToLevelUpgradeAction())).AddTo(this);
        _showCharaVisualButton.OnClickDefendChattering.Subscribe(_ => _uiControlView.ShowCharacterVisualUI()).AddTo(this);
        store.OnShowStatus.Subscribe(_characterStatusView.Setup).AddTo(this);
        store.OnPreviousScene.Subscribe(scene => _gotoGrowUpButton.Node.Active = GrowingPlaces.Contains(scene)).AddTo(this);
        store.OnPreviewCostume.Subscribe(_ => _uiControlView.ShowCharacterVisualUI()).AddTo(this);
        _uiControlView.Setup();
    }
}
