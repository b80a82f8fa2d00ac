namespace Ostra.OutGame.Character;

public sealed class CharacterLimitBreakUpgradeRootView : UpgradeRootView;
public sealed class SupportCardLimitBreakUpgradeRootView : UpgradeRootView;
