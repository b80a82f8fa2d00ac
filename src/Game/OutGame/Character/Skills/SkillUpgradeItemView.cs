/*
 * Connects the step selector to a skill: each chosen target is stored in the upgrade and
 * published, so that it can be priced and later confirmed.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>How many levels a skill rises at once.</summary>
public sealed class SkillUpgradeItemView : StepSelectView
{
    Node _noRequireItemText = null!;
    SkillUpgradeDto? _upgrade;

    public void Show(SkillUpgradeDto upgrade)
    {
        // Must be set before the base Show, which already calls Request and so needs it.
        _upgrade = upgrade;
        Show(upgrade.CurrentLevel, upgrade.MaxLevel);
        _noRequireItemText.Active = IsMax;
    }

    protected override string FormatStep(int step) => TextFormat.Level(step);

    protected override void Request(int target)
    {
        _upgrade!.TargetLevel = target;
        EventBus.Instance.Publish(new ChangeSkillUpgradeTargetAction((int)_upgrade.PieceColorType, _upgrade.Rarity, target));
    }

    public void ShowConfirmPopup(IReadOnlyList<UseItemDto> items)
    {
        // Kept in a local, so that Yes applies the upgrade shown in the popup even if Show has
        // replaced the field since.
        var upgrade = _upgrade!;
        var popup = AppServices.PopupProvider.Provide<SkillUpgradeConfirmPopup>();
        popup.Setup(upgrade, items);
        popup.AfterYes(() => EventBus.Instance.Publish(new ApplySkillUpgradeAction(items, upgrade)));
    }
}
