namespace Ostra.Stores;

public sealed record CloseCharacterDetailAction;
public sealed record GoToLevelUpgradeAction;
public sealed record ShowHideoutActionsAction;

/// <param name="SkinId">0 for the usual jacket.</param>
public sealed record SetCostumeAction(SettingCostumeType CostumeType, int SkinId);

/// <inheritdoc cref="SetCostumeAction"/>
public sealed record PreviewCostumeAction(SettingCostumeType CostumeType, int SkinId);

/// <param name="VoiceNumber">0 for the usual voice.</param>
public sealed record SetSkillVoiceAction(SettingVoiceType VoiceType, int VoiceNumber);
public sealed record OpenCustomizeAction;

/// <summary>As the courier really looks.</summary>
public sealed record ResetPreviewAction;
public sealed record ShowHowToGetAction(ItemType ItemType, int ItemId);
