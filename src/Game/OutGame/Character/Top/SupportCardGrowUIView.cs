/*
 * Supplies the keepsake's list, animations and destinations to the shared upgrade page, which
 * calls them from its buttons and subscriptions.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>The page that leads to all upgrades for keepsakes.</summary>
public sealed class SupportCardGrowUIView : GrowUIView
{
    protected override ItemType Kind => ItemType.SupportCard;
    protected override CharacterTopPage Page => CharacterTopPage.SupportCardGrow;
    /// <summary>
    /// RequestList publishes the action that asks for a refresh, and the base opens the inventory
    /// popup whenever this stream emits.
    /// </summary>
    protected override Observable<IReadOnlyList<CharacterInventoryItemDto>> List => SupportCardListStore.Instance.CardList;
    protected override Task Open() => _animeView.ShowCardGrowUI();
    /// <summary>
    /// Returns to the top page within the scene, whichever page the player came from.
    /// </summary>
    protected override void Close() => Node.Run(_animeView.HideCardGrowUI);
    protected override void RequestList() => EventBus.Instance.Publish(new RefreshSupportCardListAction());
    protected override void GoToLevels() =>
        SceneNavigator.ChangeScene(new SupportCardLevelUpgradeSceneContext(0));
    protected override void GoToLimitBreaks() =>
        SceneNavigator.ChangeScene(new SupportCardLimitBreakUpgradeSceneContext());
}
