namespace Ostra.Stores;

/// <param name="FreeCoin">The free gems in the rank's product. When the player has saved this many, the rank is full.</param>
public sealed record BankSaving(int BankRankId, int Coin, int FreeCoin, int TotalCoin, int SavingBefore, int SavingAfter);

/// <param name="Saving">Null unless the product of this rank contains both paid and free gems.</param>
public sealed record BankView(int BankId, int BankRankId, string Name, BankBaseEntity Bank, BankSaving? Saving, bool IsPurchasable,
    string PriceLabel, string EndDate, int AddSavingAmount, int IapId, BankAppealState AppealKind, bool IsMaintenance);
