namespace Ostra.Stores;

public sealed record MarkBankAppealShownAction(BankAppealState AppealKind);
/// <summary>Adds the gems for a cleared stage to the bank.</summary>
public sealed record AddBankSavingAction;
public sealed record ShowBankAction(BankView View);
/// <summary>Shows the gems that the player has received by buying a rank of the bank. Each rank is a product.</summary>
public sealed record BankPurchasedAction(int BankId, int BankRankId, int Value);
public sealed record RefreshBankViewAction;
