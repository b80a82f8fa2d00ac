using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Enforces the monthly spending limit of young players. Everyone is asked for their month of birth before the first purchase.</summary>
public sealed class PurchaseAgeConfirmStore : Singleton<PurchaseAgeConfirmStore>, IStore
{
    const int BirthMonthLength = 6;

    public Signal<(string Message, IReadOnlyList<string> Ages, IReadOnlyList<string> Limits)> AgeConfirmRequested { get; } = new();
    public Signal<(string Input, string Title, string Description)> BirthMonthRejected { get; } = new();
    public Signal<(string BirthMonth, string Description)> BirthMonthConfirm { get; } = new();
    public Signal<(string Title, string Description)> AgeRegistered { get; } = new();
    public Signal<(string Age, string Limit)> PurchaseLimitReached { get; } = new();

    /// <summary>The result of the last check that was requested by an action.</summary>
    public bool IsPurchaseAllowed { get; private set; }
    public static bool HasBirthMonth => StatusAPI.GetBirthDate() is not ("" or AppConstants.UnsetText);

    public void RegisterActions(EventBus bus)
    {
        bus.Register<ValidateBirthMonthAction>(OnValidate);
        bus.RegisterAsync<RegisterBirthMonthAction>(OnRegisterAsync);
        bus.Register<ShowAgeConfirmAction>(_ => ShowAgeConfirm(""));
        // No screen publishes these actions at present: every purchase is checked when it begins.
        bus.Register<CheckShopCoinPurchaseAction>(OnCheckCoin);
        bus.Register<CheckShopPackPurchaseAction>(action => Check(ShopPackMasterAPI.GetIapId(action.ShopPackId)));
        bus.Register<CheckGoldPassPurchaseAction>(OnCheckGoldPass);
        bus.Register<CheckBankPurchaseAction>(_ => Check(BankStore.Instance.CurrentBank is null ? null : BankStore.Instance.CurrentRank?.IapId));
        bus.Register<CheckUserLevelPassPurchaseAction>(action => Check(UserLevelPassMasterAPI.GetPass(action.UserLevelPassId)?.IapId));
        bus.Register<CheckStageClearPassPurchaseAction>(action => Check(StageClearPassMasterAPI.GetOpenPass(action.StageClearPassId)?.IapId));
        bus.Register<CheckVipPassPurchaseAction>(OnCheckCollectingPass);
        bus.Register<CheckGamePassPurchaseAction>(action => Check(GamePassMasterAPI.FindDetail(action.GamePassId, action.GamePassDetailId)?.IapId));
    }

    // Checks

    void OnCheckCoin(CheckShopCoinPurchaseAction action) => Check(ShopCoinMasterAPI.GetIapId(action.ShopCoinId));

    void OnCheckGoldPass(CheckGoldPassPurchaseAction action)
    {
        var pass = GoldPassMasterAPI.FindGoldPass(action.GoldPassId);
        Check(action.UseSaleIap ? pass?.SaleIapId : pass?.IapId);
    }

    void OnCheckCollectingPass(CheckVipPassPurchaseAction action) =>
        Check(CollectingMasterAPI.GetCollectingVipPassEntity(action.CollectingId,
            action.VipKind == CollectingVipStatus.Gold ? VipPassType.Gold : VipPassType.Platinum)?.IapId);

    /// <param name="iapId">Null for something that isn't sold. It is never allowed, whatever was checked before.</param>
    void Check(int? iapId) => IsPurchaseAllowed = iapId is { } id && CheckPurchase(id);

    /// <summary>Returns whether the player can buy the product. If not, it also tells them why.</summary>
    public bool CheckPurchase(int iapId)
    {
        if (!HasBirthMonth)
        {
            ShowAgeConfirm("");
            return false;
        }
        if (!WouldExceedLimit(IapProductAPI.GetPrice(iapId))) return true;
        var birth = StatusAPI.GetBirthDate();
        PurchaseLimitReached.Publish((BracketLabelOf(birth), Filled("popup_shop_purchase_limit_price_format", MonthlyLimitOf(birth))));
        return false;
    }

    public static bool WouldExceedLimit(int price)
    {
        var birth = StatusAPI.GetBirthDate();
        return BracketOf(birth) != 3 && (long)price + ReceiptAPI.GetMonthlyPaidTotal() > MonthlyLimitOf(birth);
    }

    // Ages

    /// <summary>Returns the player's age. It rises on the first day of the month after that of their birth.</summary>
    public static int AgeOf(string birthMonth) => StatusAPI.AgeInYears(birthMonth, TimeUtility.Now);

    static float Age(int bracket) => CommonConstants.GetFloat($"shop_purchase_limit_age_{bracket}");
    static int Limit(int bracket) => CommonConstants.GetInt($"shop_purchase_limit_price_{bracket}");

    static int BracketOf(string birthMonth)
    {
        var age = AgeOf(birthMonth);
        if (age < Age(1)) return 1;
        return age < Age(2) ? 2 : 3;
    }

    static string BracketLabel(int bracket) => CommonTexts.GetText($"popup_shop_purchase_limit_age_{bracket}");
    static string Filled(string key, int limit) => CommonTexts.Format(key, Thousands(limit));
    static string Thousands(int limit) => $"{limit:N0}";

    public static string BracketLabelOf(string birthMonth) => BracketLabel(BracketOf(birthMonth));
    /// <summary>Returns 0 if there is no limit.</summary>
    public static int MonthlyLimitOf(string birthMonth) => BracketOf(birthMonth) is < 3 and var bracket ? Limit(bracket) : 0;
    public static string LimitTextOf(string birthMonth) => BracketOf(birthMonth) is < 3 and var bracket
        ? LocalizedText.Format("purchase-age-confirm-store-limit-price", Thousands(Limit(bracket)))
        : CommonTexts.GetText("popup_shop_purchase_limit_price_no_limit");

    // The question

    public void ShowAgeConfirm(string message) => AgeConfirmRequested.Publish((message, [BracketLabel(1), BracketLabel(2), BracketLabel(3)],
        [Filled("popup_shop_purchase_limit_price_format", Limit(1)), Filled("popup_shop_purchase_limit_price_format", Limit(2)),
            CommonTexts.GetText("popup_shop_purchase_limit_price_no_limit")]));

    public static bool IsValidBirthMonth(string text) => text.Length == BirthMonthLength
        && DateTime.TryParseExact(text, "yyyyMM", CultureInfo.InvariantCulture, DateTimeStyles.None, out var month) && month <= TimeUtility.Now;

    void OnValidate(ValidateBirthMonthAction action)
    {
        var input = action.BirthMonthText is { Length: > BirthMonthLength } text ? text[..BirthMonthLength] : action.BirthMonthText;
        if (IsValidBirthMonth(input))
            BirthMonthConfirm.Publish((input, CommonTexts.Format("popup_age_confirm_desc", BracketLabelOf(input), LimitTextOf(input))));
        else BirthMonthRejected.Publish((input, CommonTexts.GetText("popup_age_error_title"), CommonTexts.GetText("popup_age_error_desc")));
    }

    async Task OnRegisterAsync(RegisterBirthMonthAction action, CancellationToken cancellation)
    {
        if (!IsValidBirthMonth(action.BirthMonthText)) return;
        StatusAPI.SetBirthDate(action.BirthMonthText);
        try
        {
            await EventBus.Instance.PublishAsync(new SyncProfileAction(), cancellation);
        }
        catch (Exception unsent)
        {
            Log.Warning($"the profile will be sent later: {unsent.Message}");
        }
        AgeRegistered.Publish((CommonTexts.GetText("popup_age_complete_title"), CommonTexts.GetText("popup_age_complete_desc")));
    }
}
