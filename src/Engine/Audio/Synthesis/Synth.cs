namespace Engine.Synthesis;

/// <summary>
/// Turns a sound recipe into samples; content/sound/format.md explains how recipes are written. The same text always gives
/// the same sound, on every machine. Safe on any thread.
/// </summary>
public static class Synth
{
    public const int Rate = 48_000;

    /// <summary>Increased when recipes start to sound different, so that sounds kept from an older version are no longer used.</summary>
    public const int Version = 1;

    /// <param name="recipe">The recipe's text.</param>
    /// <param name="read">Gives a recipe's text by name: for "use" lines, and for "ensemble", the shared instruments.</param>
    /// <param name="take">Which take to play, in a recipe that holds several.</param>
    /// <returns>Stereo samples of 16 bits, left and right in turn, 48,000 pairs a second.</returns>
    /// <exception cref="FormatException">The recipe has a mistake. The message usually quotes the line.</exception>
    public static short[] Render(string recipe, Func<string, string> read, string take = "") => ScoreRenderer.Render(Score.Read(recipe, read, take));
}
