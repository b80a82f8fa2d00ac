namespace Ostra.OutGame.Character;

public sealed class CharacterLevelUpgradeRootView : UpgradeRootView;
public sealed class SupportCardLevelUpgradeRootView : UpgradeRootView;
