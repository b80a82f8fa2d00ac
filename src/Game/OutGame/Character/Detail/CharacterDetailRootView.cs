/*
 * Gives the root of a courier's page its own type.
 */
namespace Ostra.OutGame.Character;

public sealed class CharacterDetailRootView : SimpleRootView;
