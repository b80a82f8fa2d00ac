namespace Ostra;

/// <summary>Receives the exceptions of backend calls before the caller does, and can throw another one instead.</summary>
public interface IApiErrorHandler
{
    Task HandleAsync(Exception failure);
}
