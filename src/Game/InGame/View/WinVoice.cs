namespace Ostra.InGame.View;

/// <summary>What a courier says about a cleared stage.</summary>
static class WinVoice
{
    const int FirstAwakenedRarity = 4;

    public static string? PathOf(int uniqId)
    {
        if (CharacterMasterAPI.GetCharacterEntity(uniqId) is not { } who) return null;
        if (CharacterMasterAPI.GetCharacterBattleEntity(uniqId) is not { } battle) return null;
        var rarity = CharacterMasterAPI.GetEffectiveRarity(battle, CharacterAPI.Find(uniqId)?.AwakeningStatus ?? 0);
        var isSecondOfPair = who is { CharacterId1: > 0, IsRandomVoice: true } && Dice.Effects.Range(0, 2) == 1;
        var speaker = isSecondOfPair ? who.CharacterId1 : who.CharacterId;
        if (rarity >= FirstAwakenedRarity)
            return $"Audio/Voice/Win/ch_{speaker:000}_{who.SkinId:000}_r{Dice.Effects.Range(FirstAwakenedRarity, rarity + 1)}_win";
        return battle.IsSpecialWinVoice ? $"Audio/Voice/Win/ch_{speaker:000}_{who.SkinId:000}_win"
            : $"Audio/Voice/Win/ch_{speaker:000}_win";
    }
}
