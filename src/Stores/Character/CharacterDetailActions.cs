namespace Ostra.Stores;

public sealed record CloseCharacterDetailAction;
public sealed record GoToLevelUpgradeAction;
public sealed record ShowHideoutActionsAction;

/// <param name="SkinId">0 for the default costume, and for those that come with an awakening.</param>
public sealed record SetCostumeAction(SettingCostumeType CostumeType, int SkinId);

/// <inheritdoc cref="SetCostumeAction"/>
public sealed record PreviewCostumeAction(SettingCostumeType CostumeType, int SkinId);

/// <param name="VoiceNumber">0 for the default voice, and for those that come with an awakening.</param>
public sealed record SetSkillVoiceAction(SettingVoiceType VoiceType, int VoiceNumber);
public sealed record OpenCustomizeAction;

/// <summary>Ends the preview and shows the costume that the courier wears.</summary>
public sealed record ResetPreviewAction;
public sealed record ShowHowToGetAction(ItemType ItemType, int ItemId);
