namespace Ostra;

/// <summary>A message that is nothing but one value.</summary>
public sealed record ValueAction<T>(T Value);
