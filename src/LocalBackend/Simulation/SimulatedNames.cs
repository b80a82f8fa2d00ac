/*
 * Builds a pool of names by combining short word lists, then shuffles it and drops names that are
 * too long or repeated. SimulatedPlayers hands the names out by position, using a fixed seed. A
 * change to a list, its order or the random draws therefore renames existing simulated players.
 */
namespace LocalBackend;

/// <summary>Names that people of a steep harbour town give themselves. At most twelve letters, as the game allows.</summary>
static class SimulatedNames
{
    public const int MaxLength = 12;

    static readonly string[] GivenNames =
    [
        "Alba", "Bix", "Cleo", "Dov", "Edda", "Finn", "Greta", "Hobb", "Ida", "Jori", "Kit", "Lotte", "Milo", "Nell", "Otis",
        "Pia", "Quill", "Roz", "Sten", "Tilda", "Ugo", "Vera", "Wim", "Yara", "Zeno", "Mabel", "Ravi", "Noor", "Suki", "Tomas",
        "Hugo", "Inka", "Basil", "Marta", "Odile", "Piet", "Runa", "Silas", "Thea", "Umi",
    ];

    static readonly string[] Epithets =
    [
        "Brisk", "Soggy", "Late", "Salty", "Loud", "Nice", "Sleepy", "Lucky", "Old", "Tiny", "Foggy", "Rusty", "Sly", "Merry",
        "Aunt", "Capt",
    ];

    static readonly string[] WordStarts =
    [
        "Fog", "Tram", "Gull", "Lamp", "Quay", "Rain", "Roof", "Tea", "Net", "Moth", "Bell", "Tide", "Cork", "Plum", "Soot", "Kite",
    ];

    static readonly string[] WordEndings =
    [
        "runner", "whistle", "post", "pocket", "button", "noodle", "rider", "kettle", "wheel", "jacket", "parcel", "spanner",
    ];

    static readonly string[] SpecialNames =
    [
        "No Brakes", "Nine Lanes", "Wrong Door", "Two Left", "Mostly Wheel", "Stairs Again", "Ring Twice", "Not A Gull", "Half a Map",
        "Wet Socks", "Third Gear", "Bike No 7", "Hat Thief", "Free Soup", "Up the Hill", "Down the Hill", "Who Parked", "Fish Friday",
        "Signed For", "Fragile", "This Way Up", "One More Lap", "Lost Glove", "Found Glove",
    ];

    /// <summary>
    /// The pool limits how many simulated players there can be, as their creation stops when the
    /// names run out.
    /// </summary>
    public static IEnumerable<string> Shuffled(Random random)
    {
        // The numbers, from 2 to 98, are drawn here, before the shuffle, so both depend on the
        // same generator's sequence.
        string[] all =
        [
            .. SpecialNames,
            .. GivenNames,
            .. Epithets.SelectMany(epithet => GivenNames.Select(given => $"{epithet} {given}")),
            .. WordStarts.SelectMany(start => WordEndings.Select(ending => start + ending)),
            .. GivenNames.Select(given => $"{given} {random.Next(2, 99)}"),
        ];
        random.Shuffle(all);
        // Spaces count too: "Sleepy Mabel" has 12 characters and stays, "Down the Hill" has 13 and
        // is dropped.
        return all.Where(name => name.Length <= MaxLength).Distinct();
    }
}
