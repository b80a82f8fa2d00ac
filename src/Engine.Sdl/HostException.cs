namespace Engine.Sdl;

/// <summary>The system cannot run the game, and the message says why.</summary>
public sealed class HostException(string message) : Exception(message);
