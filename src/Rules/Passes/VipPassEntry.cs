/*
 * Describes one VIP pass by joining up to three rows: what the player bought, the pass itself and
 * its benefits. The master rows are fixed and checked when the entry is built, while Refresh can
 * replace the player's record. One pass and the combined benefits share the same query interface,
 * so callers can read either. Missing rows give zero, false or default values instead of errors.
 */
namespace Ostra;

/// <summary>The benefits of a VIP pass.</summary>
public interface VipPassBenefitQuery
{
    int LoginBonusEachDayFreeCoin { get; }
    int LoginBonusEachDaySkipClock { get; }
    /// <summary>Whether rewards for watching an ad are given without it.</summary>
    bool EnableSkipCm { get; }
    int IncreaseTrainingPlayableCount { get; }
    bool EnableTrainingDropUpTriple { get; }
    int DailyFreePlayGachaCount { get; }
}

/// <summary>One pass as the player holds it. Without master rows it is empty and never active.</summary>
public class VipPassEntry : VipPassBenefitQuery
{
    /// <exception cref="ArgumentException">The rows belong to different types of passes, or not to <paramref name="type"/>.</exception>
    protected VipPassEntry(VipPassType type, PlayerGoldPassRecord? playerPass, IGoldPassBaseEntity? passMaster,
        IGoldPassBenefitEntity? benefitMaster)
    {
        // Also throws if only one of the rows is given, since null differs from any type. Two
        // nulls are equal and pass, which makes an empty entry.
        if (passMaster?.VipPassType != benefitMaster?.VipPassType) throw new ArgumentException("異なるVipPassTypeを持つデータを指定しています (rows of different passes)");
        if (passMaster is not null && passMaster.VipPassType != (int)type)
            throw new ArgumentException($"{type}以外のマスタで{GetType().Name}を作成することはできません (the row belongs to another type of pass)");
        VipPassType = type;
        PassMaster = passMaster;
        BenefitMaster = benefitMaster;
        // Must come after PassMaster is set, because Refresh reads the purchase group from it.
        Refresh(playerPass);
    }

    public PlayerGoldPassRecord? PlayerPass { get; private set; }
    public IGoldPassBaseEntity? PassMaster { get; }
    public IGoldPassBenefitEntity? BenefitMaster { get; }
    /// <summary>The number of purchases of all passes that count together with this one.</summary>
    public int GroupPurchaseCount { get; private set; }

    public VipPassType VipPassType { get; }
    /// <summary>
    /// Compared with the clock on each read, so it can turn false without a refresh. Only the end
    /// date is checked, not the start.
    /// </summary>
    public bool IsActive => PlayerPass is { } pass && !TimeUtility.HasReached(pass.EndDate);
    public bool HasMaster => PassMaster is not null;
    public int LoginCount => PlayerPass?.LoginCount ?? 0;
    public int PurchaseCount => PlayerPass?.PurchaseCount ?? 0;
    public int GoldPassId => PassMaster?.GoldPassId ?? 0;
    public int LimitDayCount => PassMaster?.LimitDayCount ?? 0;
    public int IapId => PassMaster?.IapId ?? 0;
    public int SaleIapId => PassMaster?.SaleIapId ?? 0;
    public bool IsMaintenance => PassMaster?.IsMaintenance ?? false;
    /// <summary>
    /// False only for a pass whose IapId is 0. A pass with IapId 5 gives true, and so does an entry
    /// without a master row.
    /// </summary>
    public bool IsIapPassOrNoMaster => PassMaster is not { IapId: 0 };

    /// <summary>
    /// The benefits come from the master row even while the pass is not active, so check IsActive
    /// before granting them.
    /// </summary>
    public int LoginBonusEachDayFreeCoin => BenefitMaster?.LoginBonusEachDayFreeCoin ?? 0;
    public int LoginBonusEachDaySkipClock => BenefitMaster?.LoginBonusEachDaySkipClock ?? 0;
    public bool EnableSkipCm => BenefitMaster?.EnableSkipCm ?? false;
    public int IncreaseTrainingPlayableCount => BenefitMaster?.IncreaseTrainingPlayableCount ?? 0;
    public bool EnableTrainingDropUpTriple => BenefitMaster?.EnableTrainingDropUpTriple ?? false;
    public int DailyFreePlayGachaCount => BenefitMaster?.DailyFreePlayGachaCount ?? 0;

    /// <summary>
    /// A missing date becomes the time at second 0, not null, so look at HasMaster or PlayerPass to
    /// tell whether a date is real.
    /// </summary>
    public DateTime MasterStartAt => Date(PassMaster?.StartDate);
    public DateTime MasterEndAt => Date(PassMaster?.EndDate);
    public DateTime PurchaseStartAt => Date(PlayerPass?.StartDate);
    public DateTime PurchaseEndAt => Date(PlayerPass?.EndDate);
    public DateTime NextLoginCheckAt => Date(PlayerPass?.NextLoginValidateAt);
    public PassPeriodState PeriodState => PlayerPass is null ? default : new(PurchaseEndAt);

    /// <summary>
    /// GroupPurchaseCount is a stored number, unlike PurchaseCount, which reads the record. It
    /// stays as it was until the next call.
    /// </summary>
    public void Refresh(PlayerGoldPassRecord? playerPass)
    {
        PlayerPass = playerPass;
        GroupPurchaseCount = GoldPassAPI.TotalPurchaseCount(PassMaster?.PurchaseRewardGroupId ?? 0);
    }

    static DateTime Date(string? text) => TimeUtility.FromSeconds(text is null ? 0 : TimeUtility.ParseToSeconds(text));
}

/// <summary>
/// Without arguments this is an empty gold entry. Rows of another type make the base constructor
/// throw.
/// </summary>
public sealed class GoldVipPassEntry(PlayerGoldPassRecord? playerPass = null, IGoldPassBaseEntity? passMaster = null,
    IGoldPassBenefitEntity? benefitMaster = null)
    : VipPassEntry(VipPassType.Gold, playerPass, passMaster, benefitMaster);

public sealed class PlatinumVipPassEntry(PlayerGoldPassRecord? playerPass = null, IGoldPassBaseEntity? passMaster = null,
    IGoldPassBenefitEntity? benefitMaster = null)
    : VipPassEntry(VipPassType.Platinum, playerPass, passMaster, benefitMaster);
