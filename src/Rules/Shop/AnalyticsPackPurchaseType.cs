namespace Ostra;

/// <summary>Where a pack was bought; always Shop for boxes of bike parts. The names are part of what is reported.</summary>
public enum AnalyticsPackPurchaseType { Immediate = 0, GachaTop = 1, Shop = 2, Hideout = 3 }
