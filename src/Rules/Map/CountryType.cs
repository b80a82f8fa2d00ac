namespace Ostra;

/// <summary>
/// The maps of the game: Old Harbour, Long Coast, Warm Isles and Second Lap. Stored as numbers. The member names are part of the keys of texts.
/// </summary>
public enum CountryType { NonContry = 0, Japan = 1, America = 2, Hawaii = 3, Re = 4 }
