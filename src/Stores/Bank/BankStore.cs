using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// The bank, which players know as the gem jar: every cleared stage saves gems in it, and when it is full the player can buy them out, rank by rank.
/// </summary>
public sealed class BankStore : Singleton<BankStore>, IRefreshedStore
{
    /// <summary>Null if no bank is open, or all its ranks have been bought.</summary>
    public Signal<BankView?> BankChanged { get; } = new();
    public Signal<BankView?> ViewRefreshed { get; } = new();
    public Signal<BankView> ShowBankRequested { get; } = new();
    public Signal<(int Coins, int Value)> CoinGain { get; } = new();

    public BankBaseEntity? CurrentBank { get; private set; }
    public BankRankEntity? CurrentRank { get; private set; }
    public PlayerBankRecord? PlayerBank { get; private set; }
    public BankView? View { get; private set; }
    /// <summary>What the latest cleared stage has added; null if nothing.</summary>
    public BankSaving? LastSaving { get; private set; }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<MarkBankAppealShownAction>(OnAppealShown);
        bus.Register<AddBankSavingAction>(OnAddSaving);
        bus.Register<ShowBankAction>(OnShow);
        bus.Register<BankPurchasedAction>(OnPurchased);
        bus.Register<RefreshBankViewAction>(OnRefresh);
    }

    public void Initialize()
    {
        CurrentBank = BankMasterAPI.GetOpenBankEntity();
        PlayerBank = CurrentBank is null ? null : EnsurePlayerBank(CurrentBank.BankId);
        CurrentRank = PlayerBank is null ? null : BankMasterAPI.GetBankRankEntity(CurrentBank!.PatternId, PlayerBank.BankRankId);
        View = BuildView();
        BankChanged.Publish(View);
    }

    static PlayerBankRecord? EnsurePlayerBank(int bankId)
    {
        if (BankAPI.GetCurrentRank(bankId) is { } open) return open;
        BankAPI.OpenNextRank(bankId);
        return BankAPI.GetCurrentRank(bankId);
    }

    // The view

    void OnShow(ShowBankAction action) => ShowBankRequested.Publish(action.View);

    void OnRefresh(RefreshBankViewAction action)
    {
        View = BuildView();
        ViewRefreshed.Publish(View);
    }

    public BankView? BuildView()
    {
        if (CurrentBank is not { } bank || CurrentRank is not { } rank || PlayerBank is not { IsPurchased: false } player) return null;
        var remaining = TimeUtility.SecondsUntil(bank.EndDate);
        return new(BankId: bank.BankId, BankRankId: rank.BankRankId,
            Name: bank.BankName + BankTexts.GetText($"bank_rank_suffix_{rank.BankRankId}"), Bank: bank,
            Saving: CurrentSaving(), IsPurchasable: player.IsMaxSaving && remaining >= 1,
            PriceLabel: ShopStore.Instance.GetPriceLabel(rank.IapId, IapProductAPI.GetPrice(rank.IapId)), EndDate: bank.EndDate,
            AddSavingAmount: rank.AddSavingAmount,
            IapId: rank.IapId, AppealKind: AppealOf(player, remaining), IsMaintenance: bank.IsMaintenance);
    }

    static BankAppealState AppealOf(PlayerBankRecord player, long remaining)
    {
        if (!player.IsAppealUnlock) return BankAppealState.Unlock;
        if (!player.IsAppealPurchasable) return player.IsMaxSaving ? BankAppealState.Purchasable : BankAppealState.None;
        var sinceMax = player.MaxSavingDate is "" or AppConstants.UnsetText ? 0
            : TimeUtility.NowSeconds - TimeUtility.ParseToSeconds(player.MaxSavingDate);
        if (!player.IsAppealRemainder1Week && sinceMax > BankConstants.GetInt("bank_appeal_remainder_1_week"))
            return BankAppealState.Remainder1Week;
        return !player.IsAppealLimit24Hours && remaining < BankConstants.GetInt("bank_appeal_limit_24_hours")
            ? BankAppealState.Limit24Hours : BankAppealState.None;
    }

    void OnAppealShown(MarkBankAppealShownAction action)
    {
        if (PlayerBank is not { } player) return;
        Action<int, int, bool>? mark = action.AppealKind switch
        {
            BankAppealState.Unlock => BankAPI.SetAppealUnlock,
            BankAppealState.Purchasable => BankAPI.SetAppealPurchasable,
            BankAppealState.Remainder1Week => BankAPI.SetAppealRemainder1Week,
            BankAppealState.Limit24Hours => BankAPI.SetAppealLimit24Hours,
            _ => null,
        };
        mark?.Invoke(player.BankId, player.BankRankId, true);
        if (action.AppealKind > BankAppealState.Unlock) Analytics.Bank(player.BankId, action.AppealKind, player.BankRankId);
    }

    // Saving

    public BankSaving? CurrentSaving() => PlayerBank is { } player ? Saving(player.SavingAmount, player.SavingAmount) : null;

    BankSaving? Saving(int before, int after)
    {
        if (CurrentRank is not { } rank) return null;
        if (IapProductAPI.GetProductItem(rank.IapId, ItemType.Coin) is not { } paid) return null;
        if (IapProductAPI.GetProductItem(rank.IapId, ItemType.FreeCoin) is not { } free) return null;
        return new(rank.BankRankId, paid.ItemVal, free.ItemVal, paid.ItemVal + free.ItemVal, before, after);
    }

    void OnAddSaving(AddBankSavingAction action)
    {
        LastSaving = null;
        // The bank may have ended during the stage. Then the gems go into the next one.
        if (CurrentBank is { } begun && TimeUtility.SecondsUntil(begun.EndDate) < 0) Initialize();
        if (PlayerBank is not { IsPurchased: false } player || CurrentSaving() is not { } saving) return;
        var bank = player.BankId;
        var rank = player.BankRankId;
        var before = player.SavingAmount;
        if (before < saving.FreeCoin)
        {
            BankAPI.AddSaving(bank, rank, CurrentRank!.AddSavingAmount);
            LastSaving = Saving(before, player.SavingAmount);
            ActionLog.Send(ActionLogType.AddBankSaving, $"{bank},{rank},{player.SavingAmount}");
            if (player.SavingAmount >= saving.FreeCoin) ActionLog.Send(ActionLogType.BankPurchasable, $"{bank},{rank}");
        }
        if (player.SavingAmount >= saving.FreeCoin && !player.IsMaxSaving) BankAPI.SetMaxSaving(bank, rank, true);
    }

    /// <summary>Marks a rank as bought after its purchase, which has already brought the gems. The bank may have ended since.</summary>
    internal void CloseRank(int iapId, string boughtAt)
    {
        if (BankMasterAPI.GetOpenBankEntity(TimeUtility.Parse(boughtAt)) is { } bank)
        {
            var bought = BankMasterAPI.GetBankRankEntitiesOfPattern(bank.PatternId).Find(rank => rank.IapId == iapId);
            if (bought is not null) BankAPI.MarkPurchased(bank.BankId, bought.BankRankId);
        }
        Initialize();
    }

    void OnPurchased(BankPurchasedAction action)
    {
        // The purchase itself marks the rank as bought. Without that mark, nothing was bought.
        if (BankAPI.Find(action.BankId, action.BankRankId) is not { IsPurchased: true }) return;
        if (BankMasterAPI.GetBankEntity(action.BankId) is not { } bank) return;
        if (BankMasterAPI.GetBankRankEntity(bank.PatternId, action.BankRankId) is { } rank
            && IapProductAPI.GetProduct(rank.IapId) is { } product)
            CoinGain.Publish((product.PaidCoins + product.FreeCoins, action.Value));
        Initialize();
    }
}
