/*
 * Gives the festival's gacha screen a root view type of its own.
 */
namespace Ostra.OutGame.Gacha;

public sealed class FesGachaTopRootView : SimpleRootView;
