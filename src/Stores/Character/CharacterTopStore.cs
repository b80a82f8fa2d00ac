using Shared.Utility;

namespace Ostra.Stores;

public enum CharacterTopPage { None = 0, CharacterTop = 1, CharacterGrow = 2, SupportCardGrow = 3, GroupLevel = 4 }

/// <summary>The main screen for couriers and keepsakes. After an upgrade, the player returns to the page from which it began.</summary>
public sealed class CharacterTopStore : LazySingleton<CharacterTopStore>
{
    public Signal<CharacterTopPage> OnPageChanged { get; } = new();

    /// <summary>Whether a courier can awaken now.</summary>
    public Signal<bool> OnAwakeningNotice { get; } = new();

    /// <summary>Chooses the page to show, and removes the marks of new couriers, keepsakes and costumes.</summary>
    public void Initialize(string sourceSceneName)
    {
        CharacterAPI.ClearNewFlags();
        SupportCardAPI.ClearNewFlags();
        AnotherCostumeAPI.ClearNewFlags();
        OnAwakeningNotice.Publish(CharacterAPI.AnyCanAwaken());
        OnPageChanged.Publish(StartPage(sourceSceneName, SceneNavigator.IsFooterTransition));
    }

    public static CharacterTopPage StartPage(string sourceSceneName, bool isFooterTransition) => sourceSceneName switch
    {
        SceneNames.OutGameSpecialPage when !isFooterTransition => CharacterTopPage.CharacterGrow,
        SceneNames.OutGameCharacterLevelUpgrade or SceneNames.OutGameCharacterLimitBreakUpgrade or SceneNames.OutGameCharacterSkillUpgrade
            or SceneNames.OutGameCharacterAwakeningTop or SceneNames.OutGameCharacterAwakeningDetail => CharacterTopPage.CharacterGrow,
        SceneNames.OutGameSupportCardLevelUpgrade or SceneNames.OutGameSupportCardLimitBreakUpgrade => CharacterTopPage.SupportCardGrow,
        _ => CharacterTopPage.CharacterTop,
    };
}
