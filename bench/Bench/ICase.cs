namespace Bench;

/// <summary>One figure that must stay within its budget.</summary>
public interface ICase
{
    string Name { get; }

    string Unit => "ms";

    /// <summary>In its unit.</summary>
    double Budget { get; }

    /// <returns>What it takes in its unit, usually a median.</returns>
    Task<double> MeasureAsync();
}
