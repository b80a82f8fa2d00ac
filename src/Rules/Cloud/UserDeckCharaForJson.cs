namespace Ostra.Orrisel.UploadUserData.Deck;

/// <summary>A courier of a team that was published. The order of the members is the file's.</summary>
public readonly record struct UserDeckCharaForJson(
    int CharaUniqId, int AnotherCostumeSkinId, int CurrentExp, int LimitBreakCount, int CurrentSkillLevel, int Rarity);

public sealed record UserDeckCharaDatasForJson(UserDeckCharaForJson[] Datas);
