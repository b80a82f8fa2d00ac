using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Breaks the limit of a courier or a keepsake, which lets it reach higher levels. Each step costs items and coins.</summary>
public abstract class LimitBreakStore<T>(int targetType, SpendRoute spendRoute, ActionLogType log) : LazySingleton<T> where T : class, new()
{
    readonly ReactiveProperty<IReadOnlyList<RequiredItemDTO>> _requiredItems = new([]);

    public Signal<SupportCardLimitBreakDto> OnStartLimitBreak { get; } = new();

    /// <summary>The cost of the selected steps.</summary>
    public ReadOnlyReactiveProperty<IReadOnlyList<RequiredItemDTO>> RequiredItems => _requiredItems;
    public Signal<IReadOnlyList<UseItemDto>> OnConfirm { get; } = new();
    public int SelectedSteps { get; protected set; }

    protected int TargetType => targetType;

    protected abstract int? LimitBreakCountOf(int uniqId);
    protected abstract void SaveLimitBreakCount(int uniqId, int count);
    protected abstract void TellCompleted(SupportCardLimitBreakDto target);

    /// <summary>Makes this store handle the shared actions until the result is disposed. Called by the screen that opens.</summary>
    public virtual IDisposable Activate()
    {
        var bus = EventBus.Instance;
        return Disposable.Combine(
            bus.TakeOver<SelectLimitBreakCountAction>(OnSelectCount),
            bus.TakeOver<ConfirmLimitBreakAction>(OnRequestConfirm),
            bus.TakeOver<ExecuteLimitBreakAction>(OnExecute));
    }

    protected void Start(int uniqId, int? rarity, bool hasPersonalMaterial)
    {
        if (LimitBreakCountOf(uniqId) is not { } count || rarity is null) return;
        OnStartLimitBreak.Publish(new()
        {
            UniqId = uniqId, Rarity = rarity.Value, CurrentLimitBreakCount = count, NextLimitBreakCount = count + 1,
            LimitBreakCountLimit = CommonConstants.GetInt("limit_break_count_limit"), HasPersonalMaterial = hasPersonalMaterial,
        });
    }

    void OnSelectCount(SelectLimitBreakCountAction action) =>
        Require(action.Steps, RarityItemAPI.GetItems(targetType, action.Rarity).Select(row => new ItemAmount((ItemType)row.ItemType, row.Amount)));

    protected void Require(int steps, IEnumerable<ItemAmount> costOfStep)
    {
        SelectedSteps = steps;
        _requiredItems.Value = [.. costOfStep.GroupBy(item => (item.Type, item.OptionId))
            .Select(item => UpgradeCosts.Require(item.Key.Type, steps * item.Sum(one => one.Amount), item.Key.OptionId))];
    }

    void OnRequestConfirm(ConfirmLimitBreakAction action) => OnConfirm.Publish([.. _requiredItems.Value.Select(UpgradeCosts.ToUse)]);
    void OnExecute(ExecuteLimitBreakAction action) => Execute(action.Items, action.Target);

    protected void Execute(IReadOnlyList<UseItemDto> items, SupportCardLimitBreakDto target)
    {
        // A second tap: it is done already.
        if (LimitBreakCountOf(target.UniqId) is not { } count || Math.Min(target.NextLimitBreakCount, target.LimitBreakCountLimit) <= count)
            return;
        UpgradeCosts.Pay(items, spendRoute, () => SaveLimitBreakCount(target.UniqId, target.NextLimitBreakCount));
        ActionLog.Send(log,
        [
            string.Create(CultureInfo.InvariantCulture, $"UniqId:{target.UniqId} SelectLimitBreakCount:{target.NextLimitBreakCount}"),
            .. items.Select(LogLine),
        ]);
        SelectedSteps = 0;
        TellCompleted(target);
    }

    protected virtual string LogLine(UseItemDto item) =>
        string.Create(CultureInfo.InvariantCulture, $"ItemType:{item.ItemDto.Type} UseItemCount:{item.UseCount}");
}
