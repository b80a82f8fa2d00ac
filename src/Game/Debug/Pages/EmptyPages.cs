/*
 * Gives debug pages a type of their own while they have no settings or buttons to offer. Most are
 * bare subclasses of OstraDebugOptions and take all their behaviour from it; two pages for mini
 * games also name their scenes, and one page implements INotifyPropertyChanged without ever
 * notifying. A page gains entries through public properties and methods, as in
 * HideOutDebugOptions, or through GetDynamicOptionContainer, as in GachaOptions.
 */
using System.ComponentModel;

namespace Ostra.Debugging;

// Debug pages without entries so far.

public sealed class AdOptions : OstraDebugOptions;
public sealed class AnnounceOptions : OstraDebugOptions;
public sealed class BackUpOptions : OstraDebugOptions;
public sealed class BankOptions : OstraDebugOptions;
public sealed class CardOptions : OstraDebugOptions;
public sealed class CharacterLevelUpgradeOptions : OstraDebugOptions;
public sealed class CharacterLimitBreakOptions : OstraDebugOptions;
public sealed class CharacterOptions : OstraDebugOptions;
public sealed class CharacterSkillOptions : OstraDebugOptions;
public sealed class CurrencyOptions : OstraDebugOptions;
public sealed class DataMigrationOptions : OstraDebugOptions;
public sealed class DesignToolCutInOptions : OstraDebugOptions;
public sealed class DesignToolOptions : OstraDebugOptions;
public sealed class DesignToolRaidOptions : OstraDebugOptions;
public sealed class EventPassOptions : OstraDebugOptions;
public sealed class FesGachaOptions : OstraDebugOptions;
public sealed class FriendOptions : OstraDebugOptions;
public sealed class GiftBoxOptions : OstraDebugOptions;
public sealed class KestruneOptions : OstraDebugOptions;
public sealed class GoldPassOptions : OstraDebugOptions;
public sealed class HapticOptions : OstraDebugOptions;
public sealed class IdleEventOptions : OstraDebugOptions;
public sealed class InGameEffectOptions : OstraDebugOptions;
public sealed class InGameOptions : OstraDebugOptions;
public sealed class LotteryOptions : OstraDebugOptions;
public sealed class MarathonOptions : OstraDebugOptions;
public sealed class MigrateInventoryOptions : OstraDebugOptions;
public sealed class MissionOptions : OstraDebugOptions;
public sealed class PurchaseOptions : OstraDebugOptions;
public sealed class RaidOptions : OstraDebugOptions;
public sealed class ResourceDownloadOptions : OstraDebugOptions;
public sealed class SceneOptions : OstraDebugOptions;
public sealed class SkillDeckOptions : OstraDebugOptions;
public sealed class StageEditorOptions : OstraDebugOptions;
public sealed class StaminaOptions : OstraDebugOptions;
public sealed class StoryOptions : OstraDebugOptions;
public sealed class SupportCardLevelUpgradeOptions : OstraDebugOptions;
public sealed class SupportCardLimitBreakOptions : OstraDebugOptions;
public sealed class SupportCardOptions : OstraDebugOptions;
public sealed class TimeOptions : OstraDebugOptions;
public sealed class TitleOptions : OstraDebugOptions;
public sealed class TrainingStageOptions : OstraDebugOptions;
public sealed class TutorialOptions : OstraDebugOptions;
public sealed class UserProfileOptions : OstraDebugOptions;

/// <summary>
/// Implements the interface although it declares no property that could change, so a subscriber is
/// accepted but never hears anything.
/// </summary>
public sealed class CharacterAwakeningOptions : OstraDebugOptions, INotifyPropertyChanged
{
    /// <summary>
    /// The empty accessors discard the handler and leave no field to raise the event from. A
    /// settable property that should announce its changes would need an ordinary event here.
    /// </summary>
    public event PropertyChangedEventHandler? PropertyChanged { add { } remove { } }
}

public sealed class MiniMergeInGameOptions : OstraDebugOptions
{
    /// <summary>
    /// MiniInGameTop is in the list of MiniNutsOptions too, so both pages name the shared top scene
    /// and differ only in the second one.
    /// </summary>
    public override IReadOnlyList<string> EnableSceneNames => [SceneNames.MiniInGameTop, SceneNames.MiniMergeInGame];
}

public sealed class MiniNutsOptions : OstraDebugOptions
{
    /// <summary>
    /// The shared top scene comes first, then the scene that only this page names.
    /// </summary>
    public override IReadOnlyList<string> EnableSceneNames => [SceneNames.MiniInGameTop, SceneNames.MiniNutsInGame];
}
