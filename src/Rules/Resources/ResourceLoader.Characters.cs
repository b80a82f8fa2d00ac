/*
 * Turns character ids into asset keys, and loads the pictures, figures and cut-ins, or builds the
 * skill voice paths, that those keys name. An id is looked up in CharacterMasterAPI and formatted
 * by Key; depending on what CharacterLook finds, a rarity suffix (_r) or a costume suffix (_a)
 * follows. Helpers such as Thumb and CutIn then place the key in a path and pass it to the shared
 * loading methods. The methods that read CharacterLook follow the courier's settings, so the same
 * id can lead to another asset once those change. An id without master data gives an empty key.
 */
using Shared.Audio;

namespace Ostra;

partial class ResourceLoader
{
    /// <summary>
    /// These are joined directly with a key or a file name, so each must keep its closing slash.
    /// </summary>
    const string Thumbs = "Sprite/Chara/Thumb_128/", Sd = "Prefab/Chara/SD/", CutIns = "Prefab/Chara/CutIn/";

    // Keys. Most assets of a courier are named by one of them.

    public static string GetCharacterKey(int uniqId) =>
        CharacterMasterAPI.GetCharacterEntity(uniqId) is { } character ? GetCharacterKey(character) : "";

    /// <summary>
    /// Needs no lookup, so callers that already hold the entity, such as LoadOmamoriSprite, use it
    /// instead of searching by id again.
    /// </summary>
    public static string GetCharacterKey(ICharacterEntity character) =>
        Key(character.CharacterId, character.CharacterId1, character.SkinId);

    /// <summary>
    /// The rarity is appended unchecked: 4 gives ch_012_001_r4, and 2 would give ch_012_001_r2.
    /// Callers have to decide whether a picture or voice exists for that rarity.
    /// </summary>
    public static string GetCharacterRarityKey(int uniqId, int rarity) => $"{GetCharacterKey(uniqId)}_r{rarity}";

    /// <summary>As the courier looks now: awakened, in a costume, or neither.</summary>
    public static string GetCharacterLookKey(int uniqId, bool allowsAwakened)
    {
        // The pattern also fails when Owned returns null, so a courier without an owned entry
        // counts as not awakened.
        var isAwakened = CharacterLook.Owned(uniqId) is { SettingCostumeType: not (int)SettingCostumeType.Default };
        // The worn costume matters only here, which means that the awakened setting wins over a
        // costume when both are set.
        if (!isAwakened) return CostumeKey(uniqId, CharacterLook.WornCostume(uniqId));
        // The awakened look is fixed to the four-star key, whatever the current rarity is. If the
        // caller can't show it, the result is the plain key and not the costume's.
        return allowsAwakened ? GetCharacterRarityKey(uniqId, 4) : GetCharacterKey(uniqId);
    }

    /// <summary>
    /// Only a voice setting other than 0 brings in the current rarity. A courier at five stars with
    /// that setting gives ch_012_001_r5; with setting 0, or without an owned entry, it gives
    /// ch_012_001.
    /// </summary>
    public static string GetCharacterVoiceKey(int uniqId) =>
        CharacterLook.Owned(uniqId) is { SettingVoiceType: not 0 }
            ? GetCharacterRarityKey(uniqId, CharacterLook.CurrentRarity(uniqId)) : GetCharacterKey(uniqId);

    /// <summary>
    /// Follows the same costume setting as GetCharacterLookKey, but with the current rarity instead
    /// of a fixed 4, and without regard to a worn costume. The two are therefore not
    /// interchangeable: at five stars one ends in _r5 and the other in _r4.
    /// </summary>
    public static string GetCharacterCostumeTypeKey(int uniqId) =>
        CharacterLook.Owned(uniqId) is { SettingCostumeType: not 0 }
            ? GetCharacterRarityKey(uniqId, CharacterLook.CurrentRarity(uniqId)) : GetCharacterKey(uniqId);

    /// <summary>
    /// Gives the key of the courier who owns the costume, without the costume's suffix. An unknown
    /// costume is looked up as courier 0.
    /// </summary>
    public static string GetCostumeCharacterKey(int costumeUniqId) =>
        GetCharacterKey(CharacterLook.Costume(costumeUniqId)?.CharacterUniqId ?? 0);

    /// <summary>
    /// The single place where the format of keys is set, so a change here renames the assets that
    /// are looked up everywhere. Character 12 with skin 1 gives ch_012_001; paired with character
    /// 34 it gives ch_012_034_001. A pair of 0 or less means a single courier and leaves the middle
    /// part out.
    /// </summary>
    static string Key(int character, int pair, int skin) =>
        pair > 0 ? $"ch_{character:D3}_{pair:D3}_{skin:D3}" : $"ch_{character:D3}_{skin:D3}";

    /// <summary>
    /// A null costume means the ordinary clothes, so callers can pass the result of a failed lookup
    /// straight in. Skin 2 gives ch_012_001_a2; the costume's number isn't padded, unlike those in
    /// Key.
    /// </summary>
    static string CostumeKey(int uniqId, IAnotherCostumeEntity? costume) =>
        costume is null ? GetCharacterKey(uniqId) : $"{GetCharacterKey(uniqId)}_a{costume.AnotherCostumeSkinId}";

    // Thumbnails

    public static Sprite? LoadCharacterThumb128(int uniqId) =>
        CharacterMasterAPI.GetCharacterEntity(uniqId) is null ? null : Thumb(GetCharacterKey(uniqId));
    public static Sprite? LoadCharacterCostumeThumb128(int uniqId) => Thumb(CostumeKey(uniqId, CharacterLook.WornCostume(uniqId)));
    /// <summary>
    /// A skin for which no costume is found shows the ordinary thumbnail instead of none.
    /// </summary>
    public static Sprite? LoadCharacterCostumeThumb128(int uniqId, int skinId) =>
        Thumb(CostumeKey(uniqId, CharacterLook.Costume(uniqId, skinId)));
    /// <summary>
    /// Starts from the costume's own id, so the courier has to come from the costume. With no such
    /// costume there is no courier to fall back on, and the result is null.
    /// </summary>
    public static Sprite? LoadCostumeItemThumb(int costumeUniqId) =>
        CharacterLook.Costume(costumeUniqId) is { } costume ? Thumb(CostumeKey(costume.CharacterUniqId, costume)) : null;
    public static Sprite[] LoadCharacterThumbSheet(int uniqId) => LoadSheet($"Sprite/Chara/Thumb/{GetCharacterKey(uniqId)}_thumb");
    public static Sprite[] LoadCharacterCostumeThumbSheet(int uniqId) =>
        LoadSheet($"Sprite/Chara/Thumb/{CostumeKey(uniqId, CharacterLook.WornCostume(uniqId))}_thumb");
    /// <summary>
    /// Loads the whole sheet and picks one sprite by its exact, case-sensitive name; null if none
    /// matches.
    /// </summary>
    public static Sprite? LoadCharacterThumbSprite(int uniqId, string name) =>
        Array.Find(LoadCharacterThumbSheet(uniqId), sprite => sprite.Name == name);
    public static Sprite? LoadCharacterCostumeThumbSprite(int uniqId, string name) =>
        Array.Find(LoadCharacterCostumeThumbSheet(uniqId), sprite => sprite.Name == name);

    /// <summary>
    /// The size appears in the folder and again at the end of the name:
    /// Sprite/Chara/Thumb_128/ch_012_001_thumb_128.
    /// </summary>
    static Sprite? Thumb(string key) => LoadForScene($"{Thumbs}{key}_thumb_128");

    // Small figures

    public static Template? LoadSdTemplate(int uniqId) => LoadTemplateForScene($"{Sd}{GetCharacterKey(uniqId)}_sd");
    /// <summary>
    /// Builds the key from its three numbers without consulting the master data. Pass 0 as the pair
    /// for a single courier.
    /// </summary>
    public static Template? LoadSdTemplate(int characterId, int pairCharacterId, int skinId) =>
        LoadTemplateForScene($"{Sd}{Key(characterId, pairCharacterId, skinId)}_sd");
    public static Template? LoadSdCostumeTemplate(int uniqId) => LoadTemplateForScene($"{Sd}{CostumeKey(uniqId, CharacterLook.WornCostume(uniqId))}_sd");
    public static Template? LoadSdCostumeTemplate(int uniqId, int skinId) =>
        LoadTemplateForScene($"{Sd}{CostumeKey(uniqId, CharacterLook.Costume(uniqId, skinId))}_sd");

    public static Template? LoadStoryCharacterTemplate(int storyCharacterId) =>
        StoryCharacterMasterAPI.Find(storyCharacterId) is { } character
            ? LoadTemplateForScene("Prefab/Chara/Story/" + character.FilePath) : null;

    // Cut-ins

    public static Template? LoadEnemySkillCutInTemplate(bool special) =>
        LoadTemplateForScene(CutIns + (special ? "SkillCutin_Enemy_Special" : "SkillCutin_Enemy_Normal"));

    /// <param name="set">Whether two skill pieces were combined.</param>
    /// <param name="superSet">Whether both belong to the same courier.</param>
    /// <param name="fullScreen">Whether the courier wears the awakened look.</param>
    public static Template? LoadCharaSkillCutInTemplate(bool set, bool superSet, bool special, bool fullScreen) =>
        LoadTemplateForScene(CutIns + "SkillCutin_Chara_" + (fullScreen, set, superSet, special) switch
        {
            (true, true, true, _) => "FullScreenSet",
            (true, _, _, _) => "FullScreen",
            (_, true, true, _) => "SuperSet",
            (_, true, _, _) => "Set",
            (_, _, _, true) => "Special",
            _ => "Normal",
        });

    public static Sprite? LoadCutInNameTextSprite(int uniqId) => LoadCutInNameTextSprite(GetCharacterKey(uniqId));
    public static Sprite? LoadCutInNameTextSprite(string key) => CutIn(key, $"{key}_name_text");
    public static Sprite? LoadCutInRaidNameTextSprite(int uniqId) => LoadCutInRaidNameTextSprite(GetCharacterKey(uniqId));
    public static Sprite? LoadCutInRaidNameTextSprite(string key) => CutIn(key, $"{key}_name_text_raid");
    public static Sprite? LoadCutInSkillImage(int uniqId) => LoadCutInSkillImageByKey(GetCharacterKey(uniqId));
    public static Sprite? LoadCutInSkillImageByKey(string key) => CutIn(key, $"{key}_skill_image");
    /// <summary>
    /// The folder comes from the plain key and only the file name from the look, because awakened
    /// and costume pictures lie in the same folder as the ordinary ones.
    /// </summary>
    public static Sprite? LoadCutInLookSkillImage(int uniqId) =>
        CutIn(GetCharacterKey(uniqId), $"{GetCharacterLookKey(uniqId, true)}_skill_image");
    public static Sprite? LoadCutInLookSkillImageLarge(int uniqId) =>
        CutIn(GetCharacterKey(uniqId), $"{GetCharacterLookKey(uniqId, true)}_skill_image_l");
    public static Sprite? LoadCutInEnemySkillText(int uniqId) =>
        CutIn(GetCharacterKey(uniqId), $"{GetCharacterKey(uniqId)}_skill_text_enemy");
    public static Sprite? LoadCutInEnemyRaidSkillText(int uniqId) =>
        CutIn(GetCharacterKey(uniqId), $"{GetCharacterKey(uniqId)}_skill_text_enemy_raid");

    /// <summary>
    /// From four stars on, each rarity has its own text: 5 asks for ch_012_001_r5_skill_text, while
    /// 3 asks for ch_012_001_skill_text. This goes by the rarity alone and not by the look that the
    /// courier is set to.
    /// </summary>
    public static Sprite? LoadCutInSkillText(int uniqId)
    {
        var rarity = CharacterLook.CurrentRarity(uniqId);
        return CutIn(GetCharacterKey(uniqId),
            $"{(rarity > 3 ? GetCharacterRarityKey(uniqId, rarity) : GetCharacterKey(uniqId))}_skill_text");
    }

    /// <summary>
    /// The key names the folder and must be free of rarity and costume suffixes; those belong in
    /// the name. An example is Sprite/Chara/CutIn/ch_012_001_CutIn/ch_012_001_r4_skill_image.
    /// </summary>
    static Sprite? CutIn(string key, string name) => LoadForScene($"Sprite/Chara/CutIn/{key}_CutIn/{name}");

    // Whole pictures

    /// <summary>The suffix of pictures in which the courier smiles, for celebrations and offers.</summary>
    public const string Smiling = "_smile";

    /// <summary>
    /// The type of the second argument selects the overload: true asks for the current look,
    /// whereas 1 asks for the costume with skin 1.
    /// </summary>
    public static Sprite? LoadCharacterRealSprite(int uniqId, bool look, string mood = "") =>
        LoadCharacterRealSprite(look ? GetCharacterLookKey(uniqId, true) : GetCharacterKey(uniqId), mood);
    /// <summary>
    /// If no costume has this skin, CostumeKey falls back to the plain key, so the ordinary picture
    /// is loaded.
    /// </summary>
    public static Sprite? LoadCharacterRealSprite(int uniqId, int skinId, string mood = "") =>
        LoadCharacterRealSprite(CostumeKey(uniqId, CharacterLook.Costume(uniqId, skinId)), mood);
    /// <summary>
    /// The other overloads end here. The suffix follows the complete key, after any rarity or
    /// costume: ch_012_001_r4 with Smiling becomes ch_012_001_r4_smile.
    /// </summary>
    public static Sprite? LoadCharacterRealSprite(string key, string suffix = "") => LoadForScene($"Sprite/Chara/Real/{key}{suffix}");

    /// <summary>The picture on a player's profile: in a costume, or in the awakened look.</summary>
    public static Sprite? LoadProfileRealSprite(int uniqId, int skinId, int rarity) =>
        skinId == 0 && rarity >= 4 ? LoadAwakenedRealSprite(uniqId, rarity) : LoadCharacterRealSprite(uniqId, skinId);
    public static Sprite? LoadCostumeStill(int costumeUniqId, string mood = "") =>
        CharacterLook.Costume(costumeUniqId) is { } costume ? LoadCharacterRealSprite(CostumeKey(costume.CharacterUniqId, costume), mood) : null;

    /// <exception cref="ArgumentException">The rarity is below four stars, where nobody is awakened.</exception>
    public static Sprite? LoadAwakenedRealSprite(int uniqId, int rarity, string mood = "") =>
        rarity >= 4 ? LoadCharacterRealSprite(GetCharacterRarityKey(uniqId, rarity), mood)
            : throw new ArgumentException($"there is no awakened picture for {rarity} stars");

    public static Sprite? LoadCharacterGachaText(int uniqId) => CutIn(GetCharacterKey(uniqId), $"{GetCharacterKey(uniqId)}_gacha_text");
    public static Sprite? LoadAwakenedCharacterGachaText(int uniqId, int rarity) =>
        CutIn(GetCharacterKey(uniqId), $"{GetCharacterRarityKey(uniqId, rarity)}_gacha_text");

    /// <summary>The charm that raises this courier's limit.</summary>
    public static Sprite? LoadOmamoriSprite(int uniqId) =>
        CharacterMasterAPI.GetCharacterEntity(uniqId) is { } character
        ? LoadForScene($"Sprite/OutGame/Omamori/omamori_{GetCharacterKey(character)}_{character.Rarity:D2}") : null;

    // Cards, ranks, emblems

    public static Sprite? LoadSupportCardImage(int cardId) => LoadForScene($"Sprite/SupportCard/Support/support_{cardId:D3}");
    public static Sprite? LoadSupportCardFrame(int rarity) => LoadForScene($"Sprite/ThumbParts/img_thumb_frame_supportcard_{rarity:D2}");
    /// <summary>
    /// The file name is made from the enum member's name, so renaming a member of PieceColor
    /// changes which file is asked for.
    /// </summary>
    public static Sprite? LoadPieceColourThumbnail(int color) => LoadForScene("Sprite/ThumbParts/img_thumb_piece_" + Lower((PieceColor)color));
    public static Sprite? LoadTutorialCharacterImage(TutorialCharaImageType expression) =>
        LoadFromSheet("Sprite/OutGame/Tutorial/Tutorial", "img_chara_" + Lower(expression));
    public static Sprite? LoadTeamRankThumbnail(DeckRankType rank) =>
        LoadForScene($"Sprite/OutGame/TeamRank/Thumb/teamrank_thumb_{(int)rank:D3}");
    /// <summary>
    /// Null if the master data has no rank for these points.
    /// </summary>
    public static Sprite? LoadTeamRankThumbnailForPoints(int points) =>
        DeckRankMasterAPI.GetDeckRankEntityOfPower(points) is { } rank ? LoadTeamRankThumbnail((DeckRankType)rank.DeckRankType) : null;

    /// <summary>
    /// The path comes from the emblem's row, and the ending is added to it unchanged. Null if the
    /// list isn't loaded or has no such emblem.
    /// </summary>
    public static Sprite? LoadEmblemSprite(int emblemId, string ending = "")
    {
        var emblem = DataContainers.Instance.Outgame.EmblemList?.Find(row => row.EmblemId == emblemId);
        return emblem is null ? null : LoadSpriteByPath(emblem.EmblemPath + ending);
    }

    // Voices

    public static string GetSkillVoicePath(int uniqId) => CharacterLook.Owned(uniqId) is { } owned
        ? GetSkillVoicePath(uniqId, owned.SettingSkillVoiceNumber, (SettingVoiceType)owned.SettingVoiceType)
        : GetSkillVoicePath(uniqId, 0, SettingVoiceType.Default);

    /// <param name="voiceNumber">0 for the first voice.</param>
    public static string GetSkillVoicePath(int uniqId, int voiceNumber, SettingVoiceType type)
    {
        // The rarity here belongs to the chosen voice and not to the courier's present state, so a
        // player can keep an earlier voice after awakening further.
        var key = type == SettingVoiceType.Default ? GetCharacterKey(uniqId) : GetCharacterRarityKey(uniqId, RarityOfVoice(uniqId, type));
        // The first voice has no number in its path; voice 2 ends in _2.
        return string.Format(SoundCatalogue.Voice.Skill, key) + (voiceNumber > 0 ? $"_{voiceNumber}" : "");
    }

    /// <summary>
    /// Starts from the courier's rarity in the master data and raises it by the awakening status
    /// that the voice type stands for. An unknown courier counts as rarity 0.
    /// </summary>
    static int RarityOfVoice(int uniqId, SettingVoiceType type)
    {
        var rarity = CharacterMasterAPI.GetCharacterEntity(uniqId)?.Rarity ?? 0;
        return CharacterMasterAPI.GetAwakenedRarity(rarity, (int)GameEnumHelpers.AwakeningStatusOfVoice(type));
    }

    static string Lower<T>(T value) where T : struct, Enum => value.ToString().ToLowerInvariant();
}
