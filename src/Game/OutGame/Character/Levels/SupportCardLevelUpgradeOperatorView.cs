using Ostra.Stores;

namespace Ostra.OutGame.Character;

public sealed class SupportCardLevelUpgradeOperatorView : LevelUpgradeOperatorView<SupportCardUpgradeStore>;
