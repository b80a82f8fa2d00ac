/*
 * Ties the shared level-up operator view to the couriers' store.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Character;

public sealed class CharacterLevelUpgradeOperatorView : LevelUpgradeOperatorView<CharacterStore>;
