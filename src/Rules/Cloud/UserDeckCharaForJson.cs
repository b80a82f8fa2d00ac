namespace Ostra.Orrisel.UploadUserData.Deck;

/// <summary>A courier in a published team. The properties have the same order as in the file.</summary>
public readonly record struct UserDeckCharaForJson(
    int CharaUniqId, int AnotherCostumeSkinId, int CurrentExp, int LimitBreakCount, int CurrentSkillLevel, int Rarity);

public sealed record UserDeckCharaDatasForJson(UserDeckCharaForJson[] Datas);
