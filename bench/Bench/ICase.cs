namespace Bench;

/// <summary>One figure that must stay within its budget.</summary>
public interface ICase
{
    string Name { get; }

    string Unit => "ms";

    /// <summary>The highest acceptable value, in <see cref="Unit"/>.</summary>
    double Budget { get; }

    /// <returns>The measured value in <see cref="Unit"/>, usually a median.</returns>
    Task<double> MeasureAsync();
}
