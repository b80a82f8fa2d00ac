/*
 * Gives the screen its own root type, adding nothing to SimpleRootView.
 */
namespace Ostra.OutGame.Character;

public sealed class CharacterTopRootView : SimpleRootView;
