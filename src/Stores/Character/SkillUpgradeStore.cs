using Ostra.InGame.Define.Parameter;
using Shared.Utility;

namespace Ostra.Stores;

public sealed record SelectSkillUpgradeCharacterAction(int UniqId);
public sealed record ShowSkillUpgradeAction(int UniqId);

/// <summary>Resets the target level and shows the courier's current skill.</summary>
public sealed record ResetSkillUpgradeAction(int UniqId);
public sealed record PreviewSkillLevelAction;
public sealed record ChangeSkillUpgradeTargetAction(int PieceColor, int Rarity, int TargetLevel);
public sealed record RequestSkillUpgradeConfirmAction;
public sealed record ApplySkillUpgradeAction(IReadOnlyList<UseItemDto> Items, SkillUpgradeDto Upgrade);
public sealed record SkillUpgraded(
    PlayerCharacterInventoryRecord Owned, CharacterEntity Character, PlayableCharacterEntity Battler, int NewLevel, int OldLevel);

/// <summary>Raises the skill level of the selected courier: with each level, the gauge needs fewer pieces.</summary>
public sealed class SkillUpgradeStore : LazySingleton<SkillUpgradeStore>, IStore
{
    readonly ReactiveProperty<IReadOnlyList<RequiredItemDTO>> _requiredItems = new([]);
    int _currentLevel, _targetLevel;

    public Signal<(int UniqId, PieceColor PieceColor, string Name, bool CanAwaken, SkillLevelDetailDto Skill)> OnStatus { get; } = new();
    public Signal<SkillUpgradeDto> OnShowUpgrade { get; } = new();
    public Signal<int> OnPreviewLevel { get; } = new();
    public Signal<int> OnFixSkillLevel { get; } = new();

    /// <summary>The cost of reaching the target level.</summary>
    public ReadOnlyReactiveProperty<IReadOnlyList<RequiredItemDTO>> RequiredItems => _requiredItems;
    public Signal<IReadOnlyList<UseItemDto>> OnConfirm { get; } = new();
    public Signal<SkillUpgraded> OnUpgraded { get; } = new();

    public void RegisterActions(EventBus bus)
    {
        bus.Register<SelectSkillUpgradeCharacterAction>(action => PublishStatus(action.UniqId));
        bus.Register<ShowSkillUpgradeAction>(OnShow);
        bus.Register<PreviewSkillLevelAction>(_ => OnPreviewLevel.Publish(_targetLevel));
        bus.Register<ChangeSkillUpgradeTargetAction>(OnChangeTarget);
        bus.Register<RequestSkillUpgradeConfirmAction>(_ => OnConfirm.Publish([.. _requiredItems.Value.Select(UpgradeCosts.ToUse)]));
        bus.Register<ResetSkillUpgradeAction>(OnReset);
        bus.Register<ApplySkillUpgradeAction>(OnApply);
    }

    static (PlayerCharacterInventoryRecord Owned, CharacterEntity Character, PlayableCharacterEntity Battler)? Find(int uniqId)
    {
        if (CharacterAPI.Find(uniqId) is not { } owned) return null;
        if (CharacterMasterAPI.GetCharacterEntity(uniqId) is not { } character) return null;
        if (CharacterMasterAPI.GetCharacterBattleEntity(uniqId) is not { } battler) return null;
        return (owned, character, battler);
    }

    /// <summary>How many pieces the courier's current skill needs at each level above the first.</summary>
    static IReadOnlyList<SkillLevelEffect> GetLevels(PlayerCharacterInventoryRecord owned, CharacterEntity character,
        PlayableCharacterEntity battler)
    {
        var skills = CharacterMasterAPI.GetSkillSet(character, battler, owned.AwakeningStatus);
        return [.. SkillMasterAPI.GetGaugeCountsByLevel(skills.SkillLevelEffectType, skills.SkillGaugeMaxPieceCount)
            .Where(effect => effect.Level > 1).OrderBy(effect => effect.Level)];
    }

    void PublishStatus(int uniqId)
    {
        if (Find(uniqId) is not var (owned, character, battler) || CharacterAPI.GetDetail(uniqId) is not { } status) return;
        _currentLevel = owned.SkillLevel;
        OnStatus.Publish((uniqId, status.PieceColor, status.SkinName, status.CanAwakenFurther,
            new(status.Skill, GetLevels(owned, character, battler))));
    }

    void OnShow(ShowSkillUpgradeAction action)
    {
        if (Find(action.UniqId) is not var (owned, character, battler)) return;
        SetLevels(owned);
        OnShowUpgrade.Publish(new()
        {
            UniqId = owned.UniqId, PieceColorType = (PieceColor)battler.PieceColor, Rarity = battler.Rarity, CurrentLevel = _currentLevel,
            TargetLevel = _targetLevel,
            MaxLevel = CommonConstants.GetInt("skill_level_limit"), LevelEffects = GetLevels(owned, character, battler),
        });
    }

    void SetLevels(PlayerCharacterInventoryRecord owned) => (_currentLevel, _targetLevel) = (owned.SkillLevel, owned.SkillLevel + 1);

    void OnReset(ResetSkillUpgradeAction action)
    {
        if (CharacterAPI.Find(action.UniqId) is not { } owned) return;
        SetLevels(owned);
        PublishStatus(action.UniqId);
    }

    void OnChangeTarget(ChangeSkillUpgradeTargetAction action)
    {
        _targetLevel = action.TargetLevel;
        var costs = SkillLevelUpCostMasterAPI.GetCostsBetween(action.PieceColor, action.Rarity, _currentLevel, _targetLevel);
        var required = costs.GroupBy(row => (ItemType)row.ItemType)
            .Select(item => UpgradeCosts.Require(item.Key, item.Sum(row => row.Amount)));
        _requiredItems.Value = [.. required.Where(item => item.RequiredCount > 0 || item.ItemDto.Type == ItemType.OstraCoin)];
    }

    void OnApply(ApplySkillUpgradeAction action)
    {
        var upgrade = action.Upgrade;
        if (Find(upgrade.UniqId) is not var (owned, character, battler)) return;
        var before = owned.SkillLevel;
        // A second tap: it is done already.
        if (Math.Min(upgrade.TargetLevel, upgrade.MaxLevel) <= before) return;
        UpgradeCosts.Pay(action.Items, SpendRoute.CharacterSkillUpgrade,
            () => CharacterAPI.SetSkillLevel(upgrade.UniqId, upgrade.TargetLevel));
        SetLevels(owned);
        OnUpgraded.Publish(new(owned, character, battler, owned.SkillLevel, before));
        OnFixSkillLevel.Publish(owned.SkillLevel);
    }
}
