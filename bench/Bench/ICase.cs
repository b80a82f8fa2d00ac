namespace Bench;

/// <summary>One figure that must stay within its budget.</summary>
public interface ICase
{
    string Name { get; }

    /// <summary>In milliseconds.</summary>
    double Budget { get; }

    /// <returns>Milliseconds that it takes, usually a median.</returns>
    Task<double> MeasureAsync();
}
