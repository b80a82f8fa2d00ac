/*
 * Adds the courier's side to the shared upgrade page: its list, its animation and the links to its
 * upgrade screens. The base class calls the overrides when the page is opened or a button is
 * tapped. Skills and awakening have no counterpart in the base, so Setup binds them here.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>The page that leads to all upgrades for couriers.</summary>
public sealed class CharacterGrowUIView : GrowUIView
{
    CommonButton _growSkillButton = null!, _awakeningButton = null!;
    Node _awakeningNoti = null!;

    protected override ItemType Kind => ItemType.Character;
    protected override CharacterTopPage Page => CharacterTopPage.CharacterGrow;
    protected override Observable<IReadOnlyList<CharacterInventoryItemDto>> List => CharacterStore.Instance.OnGotoCharacterInventoryList;

    public override void Setup()
    {
        base.Setup();
        BindLink(_growSkillButton, () => SceneNavigator.ChangeScene(new CharacterSkillUpgradeSceneContext(0)));
        BindLink(_awakeningButton, () => SceneNavigator.ChangeScene(new CharacterAwakeningTopSceneContext(0)));
        // Read once during Setup, whereas the badge below follows its stream for as long as the
        // view lives.
        _awakeningButton.Node.Active = CharacterAwakeningStore.IsAwakeningOpen;
        CharacterTopStore.Instance.OnAwakeningNotice.Subscribe(canAwaken => _awakeningNoti.Active = canAwaken).AddTo(this);
    }

    protected override Task Open() => _animeView.ShowCharaGrowUI();
    protected override void RequestList() => EventBus.Instance.Publish(new GotoCharacterInventoryListAction());
    protected override void GoToLevels() =>
        SceneNavigator.ChangeScene(new CharacterLevelUpgradeSceneContext(0));
    protected override void GoToLimitBreaks() =>
        SceneNavigator.ChangeScene(new CharacterLimitBreakUpgradeSceneContext(0));

    /// <summary>Returns to the page of the open fair if the player came from there.</summary>
    protected override void Close()
    {
        // Only the else branch stays in this scene: it plays the buttons out and brings the top
        // page back.
        if (SceneNavigator.PageBefore == SceneNames.OutGameSpecialPage) SceneNavigator.GoBack();
        else Node.Run(_animeView.HideCharaGrowUI);
    }
}
