/*
 * Gives the root of a keepsake's page its own type.
 */
namespace Ostra.OutGame.Character;

public sealed class SupportCardDetailRootView : SimpleRootView;
