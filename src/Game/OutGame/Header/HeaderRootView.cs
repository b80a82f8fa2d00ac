/*
 * Adds nothing to its base; the header's scene starter sets it up.
 */
namespace Ostra.OutGame.Header;

public sealed class HeaderRootView : SimpleRootView;
