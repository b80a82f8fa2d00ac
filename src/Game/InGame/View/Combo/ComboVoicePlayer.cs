namespace Ostra.InGame.View;

/// <summary>Plays the party's cheers: a different courier each time, on six channels in turn.</summary>
sealed class ComboVoicePlayer
{
    /// <summary>The voice on the radio, which speaks for a party without voices.</summary>
    const int FallbackUniqId = 21;
    const int VoiceGroups = 6, AwakenedRarity = 4;

    sealed record CharacterInfo(bool IsSpecial, int CharacterId, int SkinId, int Rarity);

    readonly Dictionary<int, string[]> _voicesByKey = [];
    int _nextGroupIndex, _lastPlayedKey;

    public ComboVoicePlayer(IEnumerable<int> uniqIds)
    {
        var party = uniqIds.ToList();
        var speakers = party.Select(id => InfoOf(id, partner: false)).Concat(party.Select(id => InfoOf(id, partner: true)));
        foreach (var speaker in speakers.OfType<CharacterInfo>().Distinct())
        {
            var voices = VoicesOf(speaker);
            if (voices.Length > 0) _voicesByKey[int.Parse($"{speaker.CharacterId}{speaker.SkinId}")] = voices;
        }
        if (_voicesByKey.Count > 0 || CharacterMasterAPI.GetCharacterEntity(FallbackUniqId) is not { } radio) return;
        if (StandardVoices(radio.CharacterId) is { Length: > 0 } calls) _voicesByKey[radio.CharacterId] = calls;
    }

    public void PlayRandomVoice()
    {
        var keys = _voicesByKey.Keys.Where(key => _voicesByKey.Count == 1 || key != _lastPlayedKey).ToList();
        if (keys.Count == 0) return;
        _lastPlayedKey = keys[Dice.Effects.Range(0, keys.Count)];
        var voices = _voicesByKey[_lastPlayedKey];
        BattleSound.Play($"VOICE_{_nextGroupIndex + 1}", voices[Dice.Effects.Range(0, voices.Length)]);
        _nextGroupIndex = (_nextGroupIndex + 1) % VoiceGroups;
    }

    /// <param name="partner">Whether to return the second of two couriers who form a pair.</param>
    static CharacterInfo? InfoOf(int uniqId, bool partner)
    {
        if (CharacterMasterAPI.GetCharacterEntity(uniqId) is not { } unit) return null;
        if (CharacterMasterAPI.GetCharacterBattleEntity(uniqId) is not { } battle) return null;
        if (partner && (unit.CharacterId1 <= 0 || !unit.IsRandomVoice)) return null;
        var rarity = CharacterMasterAPI.GetEffectiveRarity(battle, CharacterAPI.Find(uniqId)?.AwakeningStatus ?? 0);
        return new(battle.IsSpecialComboVoice, partner ? unit.CharacterId1 : unit.CharacterId, unit.SkinId, rarity);
    }

    static string[] VoicesOf(CharacterInfo who)
    {
        var own = $"{who.CharacterId:000}_{who.SkinId:000}";
        if (who.Rarity < AwakenedRarity) return who.IsSpecial ? Files(own) : StandardVoices(who.CharacterId);
        return [.. Enumerable.Range(AwakenedRarity, who.Rarity - AwakenedRarity + 1).SelectMany(rarity => Files($"{own}_r{rarity}"))];
    }

    static string[] StandardVoices(int characterId) => Files($"{characterId:000}");

    static string[] Files(string name) =>
        [.. Enumerable.Range(1, (int)InGameParameter.Get("combo_voice_file_count_ch_" + name, 0, quiet: true))
            .Select(number => $"Audio/Voice/Combo/ch_{name}_combo_{number:00}")];
}
