using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>
/// Chooses how many limits to break at once. Couriers need bells for this. Some couriers have their own kind of bell, which can be
/// used instead of the common ones.
/// </summary>
public sealed class LimitBreakUpgradeItemView : StepSelectView
{
    const int OwnBellsTab = 0;

    Node _descriptionObject = null!, _descriptionMaxItemObject = null!;

    /// <summary>The tabs for the two kinds of bells; null for keepsakes.</summary>
    TabStrip? _toggleBtnGroupObject;
    SupportCardLimitBreakDto? _target;
    bool _usesOwnBells;

    public override void Setup()
    {
        base.Setup();
        _toggleBtnGroupObject?.Opened.Subscribe(bells => Show(_target!, bells == OwnBellsTab)).AddTo(this);
    }

    public void Show(SupportCardLimitBreakDto target)
    {
        if (_toggleBtnGroupObject is not null) _toggleBtnGroupObject.Node.Active = target.HasPersonalMaterial;
        _toggleBtnGroupObject?.Open(OwnBellsTab);
        Show(target, usesOwnBells: target.HasPersonalMaterial);
    }

    void Show(SupportCardLimitBreakDto target, bool usesOwnBells)
    {
        _target = target;
        _usesOwnBells = usesOwnBells;
        Show(target.CurrentLimitBreakCount, target.LimitBreakCountLimit);
        _descriptionObject.Active = !IsMax;
        _descriptionMaxItemObject.Active = IsMax;
    }

    protected override string FormatStep(int step) => $"+{step}";

    protected override void Request(int target)
    {
        var to = _target!;
        to.NextLimitBreakCount = target;
        var steps = target - to.CurrentLimitBreakCount;
        if (_usesOwnBells) EventBus.Instance.Publish(new SelectPersonalLimitBreakCountAction(to.UniqId, steps, target));
        else EventBus.Instance.Publish(new SelectLimitBreakCountAction(to.Rarity, steps, target));
    }

    public void ShowConfirmPopup(IReadOnlyList<UseItemDto> items)
    {
        var target = _target!;
        var popup = AppServices.PopupProvider.Provide<LimitBreakUpgradeConfirmPopup>();
        popup.Setup(target, items);
        popup.AfterYes(() =>
        {
            if (_usesOwnBells) EventBus.Instance.Publish(new ExecutePersonalLimitBreakAction(items, target));
            else EventBus.Instance.Publish(new ExecuteLimitBreakAction(items, target));
        });
    }
}
