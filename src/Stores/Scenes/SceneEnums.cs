namespace Ostra;

/// <summary>Which amounts the header shows.</summary>
public enum HeaderDisplayMode { Normal = 0, SeparateCoinOnly = 1, Coin = 2, Invisible = 3, RaidEvent = 4 }

/// <summary>The occasion of an animation on the map: a new map begins, or something was cleared.</summary>
public enum MapEventKind { Start = 0, Clear = 1, AreaClear = 2, CountryClear = 3 }
