namespace Ostra;

/// <param name="PowerByColor">The power for each colour; the key is the value of its <see cref="PieceColor"/>.</param>
public sealed record PowerDto(int TotalPower, IReadOnlyDictionary<int, int> PowerByColor);
