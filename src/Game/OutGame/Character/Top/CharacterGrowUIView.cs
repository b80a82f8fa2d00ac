using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>How couriers grow.</summary>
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
        Lead(_growSkillButton, () => SceneNavigator.ChangeScene(new CharacterSkillUpgradeSceneContext(SceneNames.OutGameCharacterTop, 0)));
        Lead(_awakeningButton, () => SceneNavigator.ChangeScene(new CharacterAwakeningTopSceneContext(SceneNames.OutGameCharacterTop, 0)));
        _awakeningButton.Node.Active = CharacterAwakeningStore.IsAwakeningOpen;
        CharacterTopStore.Instance.OnAwakeningNotice.Subscribe(canAwaken => _awakeningNoti.Active = canAwaken).AddTo(this);
    }

    protected override Task Open() => _animeView.ShowCharaGrowUI();
    protected override void RequestList() => EventBus.Instance.Publish(new GotoCharacterInventoryListAction());
    protected override void GoToLevels() =>
        SceneNavigator.ChangeScene(new CharacterLevelUpgradeSceneContext(SceneNames.OutGameCharacterTop, 0));
    protected override void GoToLimitBreaks() =>
        SceneNavigator.ChangeScene(new CharacterLimitBreakUpgradeSceneContext(SceneNames.OutGameCharacterTop, 0));

    /// <summary>A link from another page leads back there.</summary>
    protected override void Close() =>
        SceneNavigator.GoBack(SceneNames.OutGameCharacterTop, () => Node.Run(_animeView.HideCharaGrowUI));
}
