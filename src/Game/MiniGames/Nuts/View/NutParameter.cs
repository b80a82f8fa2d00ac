/*
 * Gives the puzzle's views one shared set of settings; Now throws if the scene has none.
 */
namespace Ostra.Nuts.InGame.SortPuzzle.View;

/// <summary>Holds the scene's <see cref="ParameterData"/>.</summary>
public sealed class NutParameter : ZQSingletonComponent<NutParameter>
{
    ParameterData _data = null!;

    public ParameterData Data => _data;

    internal static ParameterData Now => I?.Data ?? throw new InvalidOperationException("the scene has no NutParameter");
}
