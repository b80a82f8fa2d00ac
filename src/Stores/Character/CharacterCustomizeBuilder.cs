namespace Ostra.Stores;

/// <summary>
/// Builds the lists of a courier's costumes and skill voices: first the awakened ones,
/// then the default, then extra ones. They include what the player hasn't unlocked yet.
/// </summary>
public sealed class CharacterCustomizeBuilder
{
    const int AwakenedOrder = 1000, UsualOrder = 500, ExtraOrder = 100;

    readonly int _uniqId;
    readonly SettingVoiceType _voiceType;
    readonly SettingCostumeType _costumeType;
    readonly int _voiceNumber;
    readonly List<AwakeningStep> _steps;

    /// <param name="IsReached">Whether the courier has awakened that far.</param>
    sealed record AwakeningStep(AwakeningStatus Status, bool IsReached);

    public CharacterCustomizeBuilder(int uniqId)
    {
        _uniqId = uniqId;
        var owned = CharacterAPI.Find(uniqId);
        _voiceType = (SettingVoiceType)(owned?.SettingVoiceType ?? 0);
        _costumeType = (SettingCostumeType)(owned?.SettingCostumeType ?? 0);
        _voiceNumber = owned?.SettingSkillVoiceNumber ?? 0;
        _steps = BuildAwakeningSteps(owned?.AwakeningStatus ?? 0);
    }

    List<AwakeningStep> BuildAwakeningSteps(int reached)
    {
        var steps = new List<AwakeningStep>();
        if (CharacterMasterAPI.GetCharacterEntity(_uniqId) is not { } character
            || CharacterMasterAPI.GetCharacterBattleEntity(_uniqId) is not { } battler) return steps;
        for (var status = 1; CharacterMasterAPI.CanAwaken(character, battler, status); status++)
            steps.Add(new((AwakeningStatus)status, reached >= status));
        return steps;
    }

    public List<CostumeChoiceDto> BuildCostumeList()
    {
        var costumes = AnotherCostumeMasterAPI.GetAnotherCostumeEntitiesOfCharacter(_uniqId);
        var worn = AnotherCostumeMasterAPI.GetEquippedAnotherCostume(_uniqId)?.AnotherCostumeSkinId ?? 0;
        var isUsual = _costumeType == SettingCostumeType.Default;
        var usual = (_steps.Count, costumes.Count) switch
        {
            (0, _) => "customize-default-costume-text",
            (_, 0) => "customize-default-costume-illust-text",
            _ => "customize-default-costume-text-with-rarity",
        };
        List<CostumeChoiceDto> choices =
        [
            .. _steps.Select(step => new CostumeChoiceDto(_uniqId, 0, 0, GameEnumHelpers.CostumeTypeOf(step.Status),
                NameOfAwakened(step.Status, "customize-star-4-costume-illust-text", "コスチューム"),
                _costumeType == GameEnumHelpers.CostumeTypeOf(step.Status), step.IsReached, AwakenedOrder + (int)step.Status)),
            new(_uniqId, 0, 0, SettingCostumeType.Default, LocalizedText.Get(usual), isUsual && worn == 0, true, UsualOrder),
            .. costumes.Select(costume => new CostumeChoiceDto(_uniqId, costume.AnotherCostumeUniqId, costume.AnotherCostumeSkinId,
                SettingCostumeType.Default, NameOfExtra("customize-another-costume-base-text", costume.AnotherCostumeSkinId),
                isUsual && costume.AnotherCostumeSkinId == worn, AnotherCostumeAPI.IsOwned(costume.AnotherCostumeUniqId),
                ExtraOrder - costume.AnotherCostumeSkinId)),
        ];
        return [.. choices.OrderByDescending(choice => choice.SortOrder)];
    }

    public List<SkillVoiceChoiceDto> BuildSkillVoiceList()
    {
        var voices = MainSkillVoiceMasterAPI.GetVoicesOf(_uniqId);
        var isUsual = _voiceType == SettingVoiceType.Default;
        var usual = (_steps.Count, voices.Count) switch
        {
            (0, _) => "customize-default-skill-voice-text",
            (_, 0) => "customize-default-skill-voice-text-without-prefix",
            _ => "customize-default-skill-voice-text-with-rarity",
        };
        List<SkillVoiceChoiceDto> choices =
        [
            .. _steps.Select(step => new SkillVoiceChoiceDto(_uniqId, 0, 0, GameEnumHelpers.VoiceTypeOf(step.Status),
                NameOfAwakened(step.Status, "customize-star-4-skill-voice-text", "スキルボイス"),
                _voiceType == GameEnumHelpers.VoiceTypeOf(step.Status), step.IsReached, AwakenedOrder + (int)step.Status)),
            new(_uniqId, 0, 0, SettingVoiceType.Default, LocalizedText.Get(usual), isUsual && _voiceNumber == 0, true, UsualOrder),
            .. voices.Select(voice => new SkillVoiceChoiceDto(_uniqId, voice.MainSkillVoiceId, voice.VoiceNumber, SettingVoiceType.Default,
                NameOfExtra("customize-skill-voice-base-text", voice.VoiceNumber), isUsual && voice.VoiceNumber == _voiceNumber,
                MainSkillVoiceAPI.IsVoiceUsable(_uniqId, voice.VoiceNumber), ExtraOrder - voice.VoiceNumber)),
        ];
        return [.. choices.OrderByDescending(choice => choice.SortOrder)];
    }

    static string NameOfAwakened(AwakeningStatus status, string key, string what) => status == AwakeningStatus.Rarity4Awakening
        ? LocalizedText.Get(key) : throw new InvalidOperationException($"覚醒ステータスに対応する{what}名の設定が不足しています (no name for this awakening)");

    string NameOfExtra(string key, int number) => LocalizedText.Format(_steps.Count == 0 ? key : key + "-with-rarity", number);
}
