namespace Ostra;

/// <param name="PowerByColor">By the number of the colour.</param>
public sealed record PowerDto(int TotalPower, IReadOnlyDictionary<int, int> PowerByColor);
