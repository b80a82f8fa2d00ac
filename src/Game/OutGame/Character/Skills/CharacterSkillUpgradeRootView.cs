namespace Ostra.OutGame.Character;

public sealed class CharacterSkillUpgradeRootView : UpgradeRootView;
