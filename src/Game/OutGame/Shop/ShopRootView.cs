namespace Ostra.OutGame.Shop;

public sealed class ShopRootView : SimpleRootView;
