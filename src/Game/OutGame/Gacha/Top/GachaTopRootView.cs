/*
 * A root view type for the gacha's top screen, which adds nothing to SimpleRootView.
 */
namespace Ostra.OutGame.Gacha;

public sealed class GachaTopRootView : SimpleRootView;
