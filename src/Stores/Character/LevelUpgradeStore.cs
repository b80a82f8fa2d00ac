using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// Raises the level of a courier or keepsake with experience items in four sizes. Items are reserved first,
/// which shows a preview. Applying them spends items and coins and raises the level in one transaction.
/// </summary>
public abstract class LevelUpgradeStore<T> : LazySingleton<T> where T : class, new()
{
    readonly ItemType[] _targetItemTypes;
    readonly Dictionary<ItemType, string> _expConstants;
    readonly Dictionary<ItemType, int> _reserved, _owned;
    readonly string _coinCoefficient;
    readonly SpendRoute _spendRoute;
    readonly ReactiveProperty<int> _currentLevel = new(), _currentLevelMax = new(), _nextLevel = new();
    readonly ReactiveProperty<int> _currentExp = new(), _reserveExp = new(), _nextExp = new(), _previousExp = new(), _needOstraCoin = new();
    int _maxLevelExp, _limitBreakCount;

    /// <param name="smallestItem">The smallest of the four sizes. The others follow it in the enum.</param>
    /// <param name="constants">The prefix of the constants that define the experience per item.</param>
    protected LevelUpgradeStore(ItemType smallestItem, string constants, string coinCoefficient, SpendRoute spendRoute)
    {
        string[] sizes = ["small", "medium", "large", "extra_large"];
        _targetItemTypes = [.. sizes.Select((_, size) => smallestItem + size)];
        _expConstants = _targetItemTypes.Zip(sizes).ToDictionary(pair => pair.First, pair => constants + pair.Second);
        _reserved = _targetItemTypes.ToDictionary(type => type, _ => 0);
        _owned = _targetItemTypes.ToDictionary(type => type, _ => 0);
        _coinCoefficient = coinCoefficient;
        _spendRoute = spendRoute;
    }

    int ExpOf(ItemType type) => CommonConstants.GetInt(_expConstants[type]);
    float CoinCoefficient => CommonConstants.GetFloat(_coinCoefficient);

    public IReadOnlyDictionary<ItemType, int> ReserveLevelupExpAmounts => new Dictionary<ItemType, int>(_reserved);
    public IReadOnlyDictionary<ItemType, int> HasLevelupExpAmounts => new Dictionary<ItemType, int>(_owned);
    public Signal<(ItemType Type, int OldAmount, int NewAmount)> ReplaceReserveLevelupExpObservable { get; } = new();
    public Signal<(ItemType Type, int OldAmount, int NewAmount)> ReplaceHasLevelupExpObservable { get; } = new();

    /// <summary>A reservation was refused: the slider must return to this amount.</summary>
    public Signal<(ItemType Type, int Amount)> OnForceViewUpdate { get; } = new();
    public ReadOnlyReactiveProperty<int> CurrentLevel => _currentLevel;
    public ReadOnlyReactiveProperty<int> CurrentLevelMax => _currentLevelMax;

    /// <summary>The level that the reserved items would lead to.</summary>
    public ReadOnlyReactiveProperty<int> NextLevel => _nextLevel;
    public ReadOnlyReactiveProperty<int> CurrentExp => _currentExp;
    public ReadOnlyReactiveProperty<int> ReserveExp => _reserveExp;

    // The total experience at the two ends of the gauge.
    public ReadOnlyReactiveProperty<int> PreviousExp => _previousExp;
    public ReadOnlyReactiveProperty<int> NextExp => _nextExp;
    public ReadOnlyReactiveProperty<int> NeedOstraCoin => _needOstraCoin;

    /// <summary>The items were applied. The value tells whether the level has risen.</summary>
    public Signal<bool> OnConfirm { get; } = new();
    public Signal<InvalidType> OnInvalidState { get; } = new();
    public Signal<(LevelUpgradeConfirmDto Upgrade, IReadOnlyList<UseItemDto> Items)> OnShowLevelUpgradeConfirmPopup { get; } = new();
    public Signal<int> OnResultReserveExp { get; } = new();
    public Signal<(PowerDto? Power, bool IsLevelUp)> OnShowPreviewPower { get; } = new();
    public Signal<PowerDto?> OnShowFixLevelUp { get; } = new();
    public Signal<Unit> OnMaxLevelAlert { get; } = new();
    public Signal<Unit> OnResetReserveExpGauge { get; } = new();
    public bool IsMaxLevel => _currentLevel.Value >= _currentLevelMax.Value;

    /// <summary>False while a recommendation is worked out.</summary>
    public bool CanRecommend { get; set; } = true;

    protected abstract ActionLogType LevelUpLog { get; }
    protected abstract int SelectedUniqId { get; }
    protected abstract bool OwnsSelected { get; }

    // For the selected courier or keepsake.
    protected abstract int LevelOfExp(int exp);
    protected abstract int NeedExp(int level);
    protected abstract PowerDto? PowerAt(int level, int limitBreakCount);
    protected abstract void SaveLevel(int level, int exp);
    protected abstract void TellLevelUp(int previousLevel);

    /// <summary>Shows the selected courier or keepsake again, with nothing reserved.</summary>
    protected abstract void Refresh();

    /// <summary>Makes this store handle the shared actions until the result is disposed. Called by the screen that opens.</summary>
    public virtual IDisposable Activate()
    {
        var bus = EventBus.Instance;
        return Disposable.Combine(
            bus.TakeOver<ReserveItemAction>(OnReserveItem),
            bus.TakeOver<RequestLevelUpgradeConfirmPopupAction>(OnRequestConfirm),
            bus.TakeOver<ApplyExpAction>(OnApplyExp),
            bus.TakeOver<RequestInvalidStateAction>(OnRequestInvalidState),
            bus.TakeOver<RequestRecommendLevelUpgradeAction>(OnRecommend));
    }

    protected void Show(int level, int maxLevel, int exp, int levelStartExp, int nextLevelExp, int limitBreakCount)
    {
        _currentLevelMax.Value = maxLevel;
        _currentLevel.Value = level;
        _limitBreakCount = limitBreakCount;
        _nextLevel.Value = Math.Min(level, maxLevel);
        _nextExp.Value = nextLevelExp;
        _previousExp.Value = level <= 1 ? 0 : levelStartExp;
        _currentExp.Value = exp;
        _maxLevelExp = NeedExp(maxLevel);
        _reserveExp.Value = 0;
        _needOstraCoin.Value = 0;
        foreach (var type in _targetItemTypes)
        {
            Set(_owned, type, InventoryStore.GetCount(type), ReplaceHasLevelupExpObservable);
            Set(_reserved, type, 0, ReplaceReserveLevelupExpObservable);
        }
    }

    static void Set(Dictionary<ItemType, int> amounts, ItemType type, int amount, Signal<(ItemType, int, int)> replaced)
    {
        var before = amounts[type];
        amounts[type] = amount;
        replaced.Publish((type, before, amount));
    }

    public int GetExp2Currency(long exp) => ExpCurrencyConversion.ExpToCurrency(exp, CoinCoefficient);
    public int GetCurrency2Exp(int currency) => ExpCurrencyConversion.CurrencyToExp(currency, CoinCoefficient);
    public bool HasItem(ItemType type) => _owned.GetValueOrDefault(type) > 0;
    public int GetHasAllExpItemAmount() => _owned.Values.Sum();
    public int GetReserveAllExpItemAmount() => _reserved.Values.Sum();
    public long GetHasAllExpItemValue() => Value(_owned);
    public int GetReserveAllExp() => (int)Math.Min(Value(_reserved), int.MaxValue);
    long Value(Dictionary<ItemType, int> amounts) => amounts.Sum(item => (long)item.Value * ExpOf(item.Key));

    public InvalidType GetInvalidType(int needOstraCoin)
    {
        if (GetHasAllExpItemAmount() < 1) return InvalidType.NothingItem;
        if (GetReserveAllExpItemAmount() == 0) return InvalidType.NotSelectItem;
        return StatusAPI.GetOstraCoin() < needOstraCoin ? InvalidType.ShortageOstraCoin : InvalidType.None;
    }

    void OnRequestInvalidState(RequestInvalidStateAction action) => OnInvalidState.Publish(GetInvalidType(_needOstraCoin.Value));

    void OnReserveItem(ReserveItemAction action)
    {
        var type = action.ItemType;
        var amount = action.Amount;
        if (!_reserved.TryGetValue(type, out var reserved)) return;
        var isMore = amount > reserved;
        var isWasted = isMore && LevelOfExp(_currentExp.Value + _reserveExp.Value) >= _currentLevelMax.Value;
        if (amount < 0 || amount > _owned[type] || IsMaxLevel || isWasted)
        {
            OnForceViewUpdate.Publish((type, reserved));
            if (IsMaxLevel) OnMaxLevelAlert.Publish();
            return;
        }
        Set(_reserved, type, isMore ? CheckExcessAmount(type, amount) : amount, ReplaceReserveLevelupExpObservable);
        ReflectPreview();
    }

    /// <summary>One item may go beyond the highest level, a second one would be wasted.</summary>
    int CheckExcessAmount(ItemType type, int amount)
    {
        var exp = ExpOf(type);
        var reserved = _reserved[type];
        var remaining = _maxLevelExp - (_currentExp.Value + _reserveExp.Value);
        return exp <= 0 ? reserved : Math.Min(amount, reserved + (int)Math.Ceiling(remaining / (double)exp));
    }

    void ReflectPreview()
    {
        _reserveExp.Value = GetReserveAllExp();
        _needOstraCoin.Value = GetExp2Currency(Math.Min(_reserveExp.Value, _maxLevelExp - _currentExp.Value));
        _nextLevel.Value = Math.Min(_currentLevelMax.Value, LevelOfExp(_currentExp.Value + _reserveExp.Value));
        var goal = Math.Min(_nextLevel.Value + 1, _currentLevelMax.Value);
        _nextExp.Value = NeedExp(goal);
        _previousExp.Value = goal < 2 ? 0 : NeedExp(goal - 1);
        OnResultReserveExp.Publish(_reserveExp.Value);
        OnShowPreviewPower.Publish((PowerAt(_nextLevel.Value, _limitBreakCount), _currentLevel.Value < _nextLevel.Value));
        OnInvalidState.Publish(GetInvalidType(_needOstraCoin.Value));
    }

    IReadOnlyList<ItemAmount> ReservedItems =>
        [.. _targetItemTypes.Where(type => _reserved[type] > 0).Select(type => new ItemAmount(type, _reserved[type]))];

    void OnRequestConfirm(RequestLevelUpgradeConfirmPopupAction action)
    {
        if (IsMaxLevel) OnMaxLevelAlert.Publish();
        else
            OnShowLevelUpgradeConfirmPopup.Publish((new()
            {
                UniqId = SelectedUniqId, CurrentLevel = _currentLevel.Value, NextLevel = _nextLevel.Value,
                NeedOstraCoin = _needOstraCoin.Value, OwnedOstraCoin = StatusAPI.GetOstraCoin(),
            }, [.. ReservedItems.Select(item => new UseItemDto(item, item.Amount))]));
    }

    void OnRecommend(RequestRecommendLevelUpgradeAction action)
    {
        CanRecommend = false;
        try
        {
            if (IsMaxLevel) OnMaxLevelAlert.Publish();
            else if (Recommend() is { Count: > 0 } taken)
            {
                Refresh();
                OnResetReserveExpGauge.Publish();
                foreach (var (type, amount) in taken) Set(_reserved, type, amount, ReplaceReserveLevelupExpObservable);
                ReflectPreview();
            }
            else if (StatusAPI.GetOstraCoin() < CheapestPrice()) OnInvalidState.Publish(InvalidType.ShortageOstraCoin);
        }
        finally
        {
            CanRecommend = true;
        }
    }

    /// <summary>
    /// Recommends items for the highest level that the player can reach and pay for. First takes as many items as fit, beginning with
    /// the largest size. If experience is still missing, adds up to one more item of each size, beginning with the smallest. An extra
    /// item of the largest size is only added if no item at all was chosen before.
    /// </summary>
    Dictionary<ItemType, int> Recommend()
    {
        var taken = new Dictionary<ItemType, int>();
        var coins = StatusAPI.GetOstraCoin();
        var missing = (long)_maxLevelExp - _currentExp.Value;
        List<ItemType> sizes = [.. _targetItemTypes.Where(type => HasItem(type) && ExpOf(type) > 0)];
        var budget = Math.Min(missing, GetCurrency2Exp(Math.Min(coins, GetExp2Currency(missing))));
        foreach (var type in Enumerable.Reverse(sizes))
        {
            var count = Math.Min(budget / ExpOf(type), _owned[type]);
            if (count <= 0) continue;
            taken[type] = (int)count;
            budget -= count * ExpOf(type);
        }
        foreach (var type in sizes)
        {
            var count = taken.GetValueOrDefault(type);
            var exp = Value(taken);
            if (exp >= missing || count >= _owned[type]) continue;
            var isLargest = type == _targetItemTypes[^1];
            if (isLargest && taken.Count > 0) continue;
            if (GetExp2Currency(Math.Min(exp + ExpOf(type), missing)) <= coins) taken[type] = count + 1;
        }
        // The last item may have made others unnecessary.
        foreach (var type in Enumerable.Reverse(sizes).Where(taken.ContainsKey))
            taken[type] -= (int)Math.Clamp((Value(taken) - missing) / ExpOf(type), 0, taken[type]);
        return taken;
    }

    /// <summary>The lowest price for a single item that the player has.</summary>
    int CheapestPrice() => _targetItemTypes.Where(HasItem)
        .Select(type => GetExp2Currency(Math.Min(ExpOf(type), _maxLevelExp - _currentExp.Value))).DefaultIfEmpty().Min();

    void OnApplyExp(ApplyExpAction action)
    {
        if (_reserveExp.Value == 0 || !OwnsSelected) return;
        var previousLevel = _currentLevel.Value;
        var cost = _needOstraCoin.Value;
        if (GetInvalidType(cost) is not InvalidType.None and var reason)
        {
            OnInvalidState.Publish(reason);
            return;
        }
        var exp = Math.Min(_currentExp.Value + _reserveExp.Value, _maxLevelExp);
        var level = Math.Min(LevelOfExp(exp), _currentLevelMax.Value);
        RecordStore.Instance.InTransaction(() =>
        {
            SaveLevel(level, exp);
            InventoryStore.Spend(ReservedItems);
            StatusAPI.AddOstraCoin(-cost);
        });
        CurrencyWalletStore.Instance.RefreshOstraCoin();
        ActionLog.Send(ActionLogType.SpendItem,
            string.Create(CultureInfo.InvariantCulture, $"{ItemType.OstraCoin},0,{cost},{_spendRoute}"));

        var isLevelUp = previousLevel < level;
        OnConfirm.Publish(isLevelUp);
        if (isLevelUp) TellLevelUp(previousLevel);
        Refresh();
        if (isLevelUp)
        {
            ActionLog.Send(LevelUpLog, string.Create(CultureInfo.InvariantCulture, $"{SelectedUniqId},{level}"));
            OnShowFixLevelUp.Publish(PowerAt(level, _limitBreakCount));
        }
        OnInvalidState.Publish(GetInvalidType(_needOstraCoin.Value));
    }
}
