namespace Ostra;

/// <summary>Gets every failure of a backend call before the caller does, and may raise another in its place.</summary>
public interface IApiErrorHandler
{
    Task HandleAsync(Exception failure);
}
