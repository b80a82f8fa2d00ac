namespace Ostra.Stores;

public sealed record MarkBankAppealShownAction(BankAppealState AppealKind);
/// <summary>Adds the gems for a cleared stage to the bank.</summary>
public sealed record AddBankSavingAction;
public sealed record ShowBankAction(BankView View);
/// <summary>Shows that a rank was bought.</summary>
public sealed record BankPurchasedAction(int BankId, int BankRankId, int Value);
public sealed record RefreshBankViewAction;
